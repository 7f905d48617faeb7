using Nerith.Auralis;
using Nerith.HeartScope;

namespace Nerith.UI;

/// <summary>Lets the player choose the character whose growth board opens.</summary>
public sealed class HeartScopeCharaSelectPresenter : UIPresenter<HeartScopeCharaSelectPresenter.Argument>
{
    /// <param name="EntranceHeroineId">The heroine through whose screen the player has come; −1 for none.</param>
    public sealed record Argument(int EntranceHeroineId = -1, int SelectedCharaId = -1);

    const string baseKey = "HeartScopeCharaSelectSettings{0}";

    [Authored] readonly HeartScopeCharaSelectView view = null!;

    int heroineId;
    CharacterData? selectedData;

    ListManager List => view.ListManager;

    public void ClickDecisionButton()
    {
        if (selectedData is not { Character_ID: var id } character)
            return;
        Loading.Instance.Show(LoadingType.Tips);
        var board = new HeartScopeData { CharacterID = id, EntranceHeroineId = heroineId > 0 ? heroineId : character.Heroine_ID };
        HeartScope.Utility.View.AddHeartScopeView(board).Subscribe(screen => screen.BeforeClose += () =>
        {
            if (!IsAlive)
                return;
            List.RefleshList();
            SetSelectedChara(id);
        });
    }

    protected override void OnAwake(Argument argument)
    {
        heroineId = argument.EntranceHeroineId;
        PlayMusic();
        List.OnClickElement = cell => Select(cell.Data as CharacterData);
        List.OnLongClickElement = ShowCharaDetail;
        List.Drawn = () => Select(Listed(selectedData?.Character_ID) ?? List.SortList.FirstOrDefault() as CharacterData);
        List.Open(ListManager.DisplayType.Character, baseKey);
        SetSelectedChara(argument.SelectedCharaId > 0
            ? argument.SelectedCharaId
            : HeroineUtility.GetDefaultHeroineCharacter(heroineId)?.Id ?? HeartScope.Utility.INVALID_ID);
        if (HeartScopePresenter.IsTutorialDue && selectedData is not null)
            Run(Teach());
    }

    static void ShowCharaDetail(ListElementInfo cell) =>
        MainCanvas.AddCharacterDetailView(new((CharacterData)cell.Data!, IsShowButton: false));

    /// <summary>Going back brings back the music of the screen below.</summary>
    void PlayMusic()
    {
        var player = SoundManager.Instance.AudioPlayer;
        var former = player.Sounds.LastOrDefault(static sound => !sound.IsStopping())?.SoundData;
        SoundUtility.PlayBGM(SoundDefine.eSoundIDs.bgm_0034_fm_cmn_sp01, SoundUtility.FADE);
        if (former is not null)
            view.AfterClose += () => player.Play(former, SoundUtility.VOLUME, SoundUtility.FADE);
    }

    CharacterData? Listed(int? characterId) =>
        List.SortList.Cast<CharacterData>().FirstOrDefault(character => character.Character_ID == characterId);

    void SetSelectedChara(int characterId)
    {
        if (Listed(characterId) is not { } character)
            return;
        selectedData = character;
        List.RefreshPageInfo(List.SortList.TakeWhile(other => other != character).Count() / List.DisplayElementNum + 1);
    }

    void Select(CharacterData? character)
    {
        selectedData = character;
        view.Show(character);
    }

    IEnumerator<Wait> Teach()
    {
        yield return Wait.For(Pointing.GuardOpening(view));
        yield return Wait.For(Pointing.PointAt(List.ElementList[0].Icon.Button!));
        yield return Wait.For(Pointing.PointAt(view.DecisionButton));
    }
}

public sealed class HeartScopeCharaSelectView : UIView
{
    [Authored] readonly LivePortrait charaImage = null!;
    [Authored] readonly Scenode chosen = null!;
    [Authored] readonly Text charaName = null!, heroineName = null!, nodeProgress = null!;
    [Authored] readonly Slider progressGauge = null!;

    [Authored] public ListManager ListManager { get; } = null!;
    [Authored] public Button DecisionButton { get; } = null!;

    public void Show(CharacterData? character)
    {
        foreach (var cell in ListManager.ElementList)
            cell.SetSelectedGlow(character is not null && cell.Data == character);
        chosen.ActiveSelf = DecisionButton.Interactable = character is not null;
        if (character is null)
            return;
        var board = new HeartScopeData { CharacterID = character.Character_ID };
        // The start node is released from the beginning, and does not count.
        var released = board.OpenMNodeList.Count - 1;
        var all = board.MNodeList.Count - 1;
        charaImage.Show(character.Character_ID);
        charaName.Value = character.Name;
        heroineName.Value = board.MHeroine?.Name ?? "";
        nodeProgress.Value = $"{released} / {all}";
        progressGauge.Value = (float)released / all;
    }
}
