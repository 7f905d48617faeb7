namespace Nerith.General;

public static class FacialDefine
{
    /// <summary>The faces that scripts and tables name; content/Figures/Repertoire.txt says which expression each is.</summary>
    public enum eFacialTags
    {
        Joy = 1, Anger, Sadness, Nmm, Surprise, Smile, Shouting, Blue, Annoyed, Embarrassed, Shock, Dubious, Really, Cry, Trouble,
        Scornful, Painful, MouseA, MouseI, MouseU, MouseE, MouseO, MouseM, MouseSH, CloseEyeDown, CloseEyeUp, EyeHalfL, EyeHalfR,
        Default, CloseArchL, Plot, Mourning, Dawning, Breathless,
        Tearful, Overjoyed, Afraid, Proud, Relieved, Caught
    }
}
