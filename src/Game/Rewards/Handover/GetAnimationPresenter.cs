namespace Nerith.UI;

/// <summary>Presents a new rare card or character.</summary>
public sealed class GetAnimationPresenter : AnimationPresenterBase<GetAnimationArgument>
{
    [Authored] public GetAnimationView View { get; } = null!;

    protected override void OnAwake(GetAnimationArgument data)
    {
        base.OnAwake(data);
        View.Init(data);
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0330_sys_levelup01);
    }
}

public sealed class GetAnimationView : UIView
{
    [Authored] readonly RawImageEx image = null!;
    [Authored] readonly Text chara = null!, heroine = null!;

    /// <summary>A character's stars; a card has one, which shows the mark of its rarity.</summary>
    [Authored] readonly List<Scenode> star = [];

    public void Init(GetAnimationArgument argument)
    {
        image.SetTexture(argument.texture);
        star.ForEach(static one => one.ActiveSelf = false);
        if (argument.Type == eRewardTypes.Character && MasterData.GetMCharacter(argument.ID) is { } character)
            Show(character.Name, character.HeroineId, character.Rare);
        else if (argument.Type == eRewardTypes.Card && MasterData.GetMCard(argument.ID) is { } card)
        {
            Show(card.Name, card.HeroineId, stars: 1);
            star[0].Get<RawImageEx>()!.SetTexture(ResourceLoader.Load<Texture>(AssetPath.ToCardRarityTexturePath(card.Rare)));
        }
    }

    void Show(string name, int heroineId, int stars)
    {
        chara.Value = name;
        heroine.Value = MasterData.GetMHeroine(heroineId)?.Name ?? "";
        foreach (var one in star.Take(stars))
            one.ActiveSelf = true;
    }
}
