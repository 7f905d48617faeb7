using static Nerith.UI.HeaderMode;

namespace Nerith.UI;

/// <summary>Which parts of the header are shown.</summary>
public enum HeaderMode
{
    NoChange = -1,
    Myhome, Home, WorldMap, Raid, Talk, UI, Top, HomeUI, Lesson, Hide, Gacha, OthersReport, Character, CharacterTop, UITop,
    ShopInDate, HeartScope, StrengthenList, GachaResult, GlobalHumbugerOff, Friend
}

/// <summary>The switches of the header: the counters, the back button, the heroine ring, the sections and the menu button.</summary>
public readonly record struct HeaderLayout(bool Main = true, bool Back = true, bool Ring = false, bool Grand = true, bool Hamburger = true)
{
    /// <summary>None for the modes that choose no layout.</summary>
    public static HeaderLayout? Of(HeaderMode mode) => mode switch
    {
        Myhome or HeaderMode.Home or WorldMap or UITop or GachaResult => new(Back: false),
        Raid or HeaderMode.UI or Top or Lesson or OthersReport or HeaderMode.HeartScope => new(Back: true),
        HomeUI or Character => new(Ring: true),
        CharacterTop => new(Back: false, Ring: true),
        HeaderMode.Gacha or ShopInDate => new(Grand: false),
        StrengthenList => new(Main: false),
        GlobalHumbugerOff => new(Grand: false, Hamburger: false),
        Friend => new(Hamburger: false),
        _ => null
    };
}
