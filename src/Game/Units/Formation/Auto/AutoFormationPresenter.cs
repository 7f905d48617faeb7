using Nerith.Api.DataUserDeck;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>
/// Automatic formation with detailed settings: which status, element and event count, and which slots are filled.
/// </summary>
public sealed class AutoFormationPresenter : UIPresenter<AutoFormationPresenter.Context>
{
    const string EventFirst = "イベント最優先の場合、メインキャラ・アビリティが\nお任せソートの内容よりも優先されます。\nよろしいですか？";

    public sealed record Context(int DeckNum);

    [Authored] readonly AutoFormationView view = null!;

    int deckNum;

    /// <summary>
    /// Forms a deck and sends it. When the server has accepted it, all overlays close, and the player may take the former
    /// deck back.
    /// </summary>
    public static void ExecuteAutoFormation(int deckNum, AutoFormation.Options options)
    {
        var user = LocalUser.Instance;
        List<Deck> former = [.. user.GetDeckCharactersByNumber(deckNum).Select(static row => row.Clone())];
        var formed = new AutoFormation(user.Units, options).Form(former);
        Send(formed, () =>
        {
            if (FormationTutorial.IsRunning)
                return;
            if (formed.SequenceEqual(former))
                UIManager.CreateToast(Word.FORMATION_AUTO_SAME);
            else
                Dialog.Instance.AddFormedDialog(former, formed).Where(static isKept => !isKept)
                    .Subscribe(_ => Send(former, static () => UIManager.CreateToast(Word.FORMATION_AUTO_UNDONE)));
        });
    }

    static void Send(List<Deck> rows, Action accepted)
    {
        var user = LocalUser.Instance;
        API.DeckSet(rows, user.Units.Power(rows)).Subscribe(request =>
        {
            user.UpdateDeckSet(request.Response.DeckSet);
            user.Learn(request.Response);
            Achievement.Instance.AddMission(request.Response.MissionList);
            MainCanvas.Instance.DeleteAllOverlayView();
            accepted();
        });
    }

    protected override void OnAwake(Context data)
    {
        deckNum = data.DeckNum;
        view.OnAwake();
    }

    void Decide()
    {
        if (view.GetEventId() == AutoFormation.None)
            Execute();
        else
            Dialog.Instance.AddYesNoDialog(Word.DIALOG_TILE_CONFIRM, EventFirst)
                .Where(static isYes => isYes).Subscribe(_ => Execute()).AddTo(this);
    }

    void Execute() => ExecuteAutoFormation(deckNum, view.GetOptions());
}
