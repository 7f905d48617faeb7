using Nerith.Battle.UI;
using Nerith.UI;

namespace Nerith.Battle;

/// <summary>A picture that cuts across the screen before a skill, with the skill's name.</summary>
public sealed class SkillCutIn : Component
{
    /// <summary>The share of its pixels with which the stage is drawn while the veil covers it.</summary>
    const float VeiledResolution = 0.5f;

    /// <summary>
    /// Pictures with a larger ratio of width to height were made for the band. All others are whole illustrations.
    /// </summary>
    const float BandRatio = 2.5f;

    /// <summary>The height of the heroine's chin in an illustration. It is placed in the middle of the band.</summary>
    const float ChinHeight = 0.64f;

    [Authored] readonly CanvasGroup veil = null!;
    [Authored] readonly ImageEx picture = null!;
    [Authored] readonly SkillPlate plate = null!;
    [Authored] readonly List<Shape> stripes = [];
    [Authored] readonly List<Shape> glows = [];
    [Authored] readonly Scenode support = null!;
    [Authored] readonly ItemIcon actorFace = null!;
    [Authored] readonly Text actorName = null!, supporter = null!;

    /// <summary>
    /// Shows beside the picture who acts, and whose card helps. Null, or the card of the heroine herself, leaves the picture
    /// alone.
    /// </summary>
    public void ShowSupport(ICharacterData? actor, MCard? card)
    {
        support.ActiveSelf = actor is not null && card is not null && card.HeroineId != actor.HeroineID;
        if (!support.ActiveSelf)
            return;
        actorFace.Show(ItemIconType.CharacterBattle, actor!.CharacterID);
        actorName.Value = HeroineUtility.GetPersonalName(actor.HeroineID);
        supporter.Value = $"サポート　{HeroineUtility.GetPersonalName(card!.HeroineId)}";
    }

    /// <summary>Plays the cut-in once. Without a picture it ends at once. The caller keeps and releases the picture.</summary>
    public IEnumerator<Wait> Play(Texture? texture, eElementType element, string title)
    {
        if (texture is null)
            yield break;
        var animator = Node.Get<Animator>()!;
        var stage = Camera.Main;
        try
        {
            Node.ActiveSelf = true;
            picture.SetTextureAsSprite(texture);
            var ratio = (float)texture.Width / texture.Height;
            picture.Node.Get<AspectFitter>()!.Ratio = ratio;
            picture.Quad.Pivot = new(0.5f, ratio > BandRatio ? 0.5f : ChinHeight);
            plate.Show(element, title);
            foreach (var shape in stripes.Concat(glows))
                shape.Tint = SkillPlate.ColorOf(element);
            SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0725_gacha_cutin);
            do
            {
                yield return Wait.Frame;
                stage?.Resolution = veil.Alpha < 1 ? 1 : VeiledResolution;
            }
            while (animator.Current().NormalizedTime < 1);
        }
        finally
        {
            Node.ActiveSelf = false;
            stage.Alive()?.Resolution = 1;
            Release();
        }
    }

    public void Release() => picture.ReleaseTexture();
}
