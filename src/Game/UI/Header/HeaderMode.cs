using static Nerith.UI.HeaderMode;

namespace Nerith.UI;

/// <summary>The layouts of the header. <see cref="HeaderLayout.Of"/> tells which parts they show.</summary>
public enum HeaderMode
{
    NoChange = -1,
    Myhome, Home, WorldMap, Raid, Talk, UI, Top, HomeUI, Lesson, Hide, Gacha, OthersReport, Character, CharacterTop, UITop,
    ShopInDate, HeartScope, StrengthenList, GachaResult, GlobalHumbugerOff, Friend
}

/// <summary>
/// Which parts of the header are visible: counters, back button, heroine ring, sections and menu button.
/// </summary>
public readonly record struct HeaderLayout(bool Main = true, bool Back = true, bool Ring = false, bool Grand = true,
    bool Hamburger = true)
{
    /// <summary>The layout of a mode; null for modes without one.</summary>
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
