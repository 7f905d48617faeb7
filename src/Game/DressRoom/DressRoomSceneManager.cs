/*
 * Carries the dress room from entry to exit. Enter passes the argument along under its key,
 * OnDataLoaded takes it out again, builds the selection view and hooks up the back button and the
 * header. From then on a change of heroine, the back button and the header's own actions go
 * through AskToDrop, which compares the costume tried on with the one worn. The argument's heroine
 * follows each successful change, so that leaving hands over the heroine shown last.
 */
using Nerith.UI;

namespace Nerith.DressRoom;

/// <summary>
/// The scene in which a heroine tries on her costumes. The header's ring calls in another heroine. Each way out asks
/// before it drops a costume that she has only tried on.
/// </summary>
public sealed class DressRoomSceneManager : SceneManagerBase
{
    [Authored] readonly DressRoomPhotoScripts photos = null!;

    DressRoomSceneArgument argument = null!;
    DressRoomSelectPresenter presenter = null!;

    public override void OnInitialize()
    {
        base.OnInitialize();
        SoundUtility.PlayBGM(SoundDefine.eSoundIDs.bgm_0018_ev_23, SoundUtility.FADE);
    }

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        argument = data.GetValueOrDefault(DressRoomSceneArgument.Key) as DressRoomSceneArgument
            ?? throw new InvalidOperationException($"The dress room is entered by {nameof(DressRoomSceneArgument)}.Enter.");
        WindowManager.Instance.ChangeTo(WindowType.Simple);
        BackButtonManager.RegisterOnClick(ReturnHomeHeroine).AddTo(this);
        // Creating the view already lists the heroine's costumes, and Init below loads the marked
        // one. The header's callback reads the presenter, so it is set only after this.
        presenter = MainCanvas.AddDressRoomSelectView(argument.HeroineID)!.Node.Get<DressRoomSelectPresenter>()!;
        Header.Instance.SetSection(Section.Heroine, isCallOnValueChanged: false);
        Header.Instance.SetCharacterRingChange(ChangeHeroine);
        Header.SetCallBackFuncBeforeHeaderAction((proceed, stay) => AskToDrop("変更を破棄して移動しますか？", proceed, stay));
        presenter.Init(photos);
        NotifyOnSceneInitialized();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // This callback is static and would outlive the scene, still asking its presenter. The
        // ring's handler hangs on the header's instance, which may be gone by now.
        Header.SetCallBackFuncBeforeHeaderAction(null);
        if (Header.IsInstance)
            Header.Instance.RemoveCharacterRingChange(ChangeHeroine);
    }

    void ChangeHeroine(int heroineId)
    {
        if (heroineId != argument.HeroineID)
            AskToDrop("変更を破棄してヒロインを切り替えますか？", () => CallIn(heroineId));
    }

    void CallIn(int heroineId)
    {
        // False means that the player does not have her, and then nothing has changed. On success
        // the worn costume is marked, so Previewed is not null below.
        if (!presenter.ChangeCharacter(heroineId))
            return;
        argument.HeroineID = heroineId;
        ResumeSettings.Instance.NowHomeCharacterId.Value = presenter.Previewed!.CharacterId;
        presenter.LoadCurrentCharacter();
        Header.Instance.ClickHeroineChannel();
    }

    void ReturnHomeHeroine() => AskToDrop("変更を破棄して交流に戻りますか？", Leave);

    void AskToDrop(string question, Action proceed, Action? stay = null)
    {
        // Nothing is lost when the costume tried on is the worn one, so no question appears. On a
        // "no", stay runs if there is one.
        if (presenter.IsWearSelectingDress)
            proceed();
        else
            Dialog.Instance.AddYesNoDialog(Word.DIALOG_TILE_CONFIRM, $"衣装が変更されています。\n{question}", costs: true)
                .Subscribe(isYes => (isYes ? proceed : stay)?.Invoke()).AddTo(this);
    }

    void Leave()
    {
        // The player has been asked by now; with the callback gone, the change of section cannot
        // ask a second time.
        Header.SetCallBackFuncBeforeHeaderAction(null);
        Dictionary<string, object?> arguments = [];
        arguments.AddCommunicateHeroineID(argument.HeroineID);
        Header.Instance.SetSection(Section.Heroine, isCallOnValueChanged: true, arguments);
    }
}

/// <summary>Whose costumes the dress room shows. The player must have the heroine.</summary>
public sealed class DressRoomSceneArgument
{
    public const string Key = "DressRoom";

    public int HeroineID { get; set; } = -1;

    /// <summary>Changes to the dress room, unless another change of scenes is running.</summary>
    public void Enter()
    {
        if (!LevelManager.Instance.ChangeTo(LevelManager.SceneType.DressRoom, new() { [Key] = this }))
            return;
        // Only an accepted change gets this far. The presenter hides these tips once the first
        // costume is loaded.
        Loading.Instance.Show(LoadingType.Tips);
        MainCanvas.Instance.DeleteAllView();
    }

    public override string ToString() => $"DressRoomSceneArgument{{ CharacterID:{HeroineID}}}";
}

/// <summary>What the selection screen is given of the scene.</summary>
public sealed class DressRoomPhotoScripts : Component
{
    [Authored] public DressRoomOperator DressRoomOperator { get; } = null!;

    [Authored] public DressRoomCharacterManager DressRoomCharacterManager { get; } = null!;
}
