/*
 * Turns an expression into the addresses of its clip and icon: Find picks the first setting with
 * the tag, and the address methods join its file name to a folder. A missing setting gives an
 * empty address, for which FacialManager loads nothing.
 */
using static Nerith.General.FacialDefine;

namespace Nerith.General;

/// <summary>Which clip and which icon stand for each expression of one character.</summary>
public sealed class FacialSettings : Component
{
    /// <summary>The folders of clips and of icons; they may be empty.</summary>
    [Authored] public string FacialCommon { get; private set; } = "";
    [Authored] public string IconCommon { get; private set; } = "";

    [Authored] public Texture? DefaultIcon { get; private set; }

    [Authored] public List<FacialSetting> Settings { get; private set; } = [];

    public FacialSetting? Find(eFacialTags tag) => Settings.Find(setting => setting.Tag == tag);

    public string AnimationClipAddress(FacialSetting? setting) =>
        setting is null ? "" : At(FacialCommon, setting.Facial);

    /// <summary>
    /// An empty icon name must not reach At, which would make a folder with a trailing slash of it.
    /// </summary>
    public string IconAddress(FacialSetting? setting) =>
        setting is null or { Icon: "" } ? "" : At(IconCommon, setting.Icon);

    static string At(string folder, string file) => folder == "" ? file : $"{folder}/{file}";

    [AuthoredRecord]
    public sealed class FacialSetting
    {
        [Authored] public eFacialTags Tag { get; set; } = eFacialTags.Default;
        [Authored] public string Facial { get; set; } = "";
        [Authored] public string Icon { get; set; } = "";
    }
}
