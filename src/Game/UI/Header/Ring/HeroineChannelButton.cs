namespace Nerith.UI;

/// <summary>A heroine in the ring: her face, name and level, and a badge if something of hers is new or goes on.</summary>
public sealed class HeroineChannelButton : Component
{
    [Authored] readonly HeroineIcon charaImage = null!;
    [Authored] readonly Text nameText = null!, levelText = null!;
    [Authored] readonly Button button = null!;
    [Authored] readonly CommunicateBadge scenarioBadge = null!;

    public int HeroineId { get; private set; }

    public bool IsCharaLoaded => charaImage.NowState == IconBase.State.Set;

    public string ScenarioBadge
    {
        set => scenarioBadge.Say(value);
    }

    public void OnAwake(int heroineId, HeroineChannel.RingEvent charaChangeEvent)
    {
        HeroineId = heroineId;
        Node.Name = $"{heroineId}";
        charaImage.SetHeroine(heroineId);
        nameText.Value = HeroineUtility.GetPersonalName(heroineId);
        levelText.Value = $"<size=13>Lv.</size>{LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(heroineId)?.Level ?? 1}";
        button.Clicked.Subscribe(_ => charaChangeEvent.Do(heroineId)).AddTo(this);
    }
}
