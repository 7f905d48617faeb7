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

    /// <summary>Forms a deck and sends it. When the server has accepted it, all overlays close.</summary>
    public static void ExecuteAutoFormation(int deckNum, AutoFormation.Options options)
    {
        var user = LocalUser.Instance;
        var rows = new AutoFormation(user.Units, options).Form(user.GetDeckCharactersByNumber(deckNum));
        API.DeckSet(rows, user.Units.Power(rows)).Subscribe(request =>
        {
            user.UpdateDeckSet(request.Response.DeckSet);
            user.Learn(request.Response);
            Achievement.Instance.AddMission(request.Response.MissionList);
            MainCanvas.Instance.DeleteAllOverlayView();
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
