namespace Nerith.UI;

/// <summary>Which parts of the header are shown.</summary>
public enum HeaderMode
{
    NoChange = -1,
    Myhome, Home, WorldMap, Raid, Talk, UI, Top, HomeUI, Lesson, Hide, Gacha, OthersReport, Character, CharacterTop, UITop,
    ShopInDate, HeartScope, StrengthenList, GachaResult, GlobalHumbugerOff, Friend
}
