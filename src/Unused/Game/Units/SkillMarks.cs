using System.Globalization;

namespace Nerith.UI;

/// <summary>Icons for a skill's category and range, on a background in the colour of its element.</summary>
public sealed class UnitSkillIcon : Component
{
    [Authored] readonly UISwitch uiSwitch = null!;
    [Authored] readonly ItemIcon typeImage = null!, attributeImage = null!;

    public int SkillId { get; private set; } = -1;

    public void SetIcon(int skillId)
    {
        SkillId = skillId;
        SetBaseColor(MasterData.GetMSkill(skillId));
        typeImage.SetItem(skillId);
        attributeImage.SetItem(skillId);
    }

    public void SetBaseColor(MSkill? row) =>
        uiSwitch.SetMode(CharaMenuUtility.GetSwitchModeFromElemnt((eElementType)(row?.Attribute ?? 0)));
}

/// <summary>A slot for a skill: a frame for its category, and the frame and the letter of its rank.</summary>
public sealed class SkillSlot : Component
{
    [Authored] readonly ImageEx? baseImage = null, frameImage = null, rankImage = null;

    public void Set(int category, int frameRank)
    {
        baseImage?.ChangeSprite(AssetPath.SKILL_CATEGORY_FRAME_NAME[category]);
        frameImage?.ChangeSprite(Named(AssetPath.SKILL_CATEGORY_FRAME_NAME_FORMAT));
        rankImage?.ChangeSprite(Named(AssetPath.SKILL_CATEGORY_ICON_FRAME_NAME_FORMAT));
        // An image without a sprite would be a plain rectangle.
        foreach (var image in new[] { baseImage, frameImage, rankImage })
            image?.Enabled = image.Sprite is not null;

        string Named(string format) => string.Format(CultureInfo.InvariantCulture, format, Parameter.SKILL_RANK[frameRank]);
    }

    public void SetActive(bool active) => Node.ActiveSelf = active;
}

/// <summary>The frame of a skill's rank alone.</summary>
public sealed class SkillFrame : Component
{
    [Authored] readonly ImageEx? frameImage = null;

    public void SetEnabled(bool enabled)
    {
        Enabled = enabled;
        frameImage?.Enabled = enabled;
    }

    public void SetRank(int rank) => frameImage?.ChangeSprite(AssetPath.FRAME_SKILL_ICON + Parameter.SKILL_RANK[rank]);
}
