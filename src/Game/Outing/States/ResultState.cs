using Nerith.UI;
using Nerith.UI.Date;

namespace Nerith.Date;

/// <summary>Shows the result. When this state ends, the outing is over.</summary>
public sealed class ResultState : DateState
{
    [Authored] readonly Quadnode UIParent = null!;
    [Authored] readonly Scenode UIPrefab = null!;

    DateResult dateResult = null!;
    IDisposable? handle;

    protected override void OnInit()
    {
        Share.Date3D.SetUpResultState();
        dateResult = UIPrefab.Instantiate(UIParent.Node).Get<DateResult>()!;
        dateResult.Node.ActiveSelf = false;
    }

    protected override Result OnReadyEnter()
    {
        if (Share.Date3D.IsLoading)
            return Result.Continue;
        dateResult.Node.ActiveSelf = true;
        dateResult.SetUp(Share, Exit, ClickCharm);
        handle = BackButtonManager.RegisterOnClick(() =>
        {
            if (dateResult.CanExit)
                Exit();
        });
        return Result.Next;
    }

    protected override Result OnEnter()
    {
        if (dateResult.IsAnimating)
            return Result.Continue;
        if (Share.Memorabilia is null)
        {
            dateResult.SetButton(isShown: true);
            return Result.Next;
        }
        DateDataUtility.Say(Share.HeroineId, DateDataUtility.MemorabiliaTag(Share.Rank));
        MainCanvas.AddGetMemorabilia(new GetMemorabiliaArgument(Share))
            .Subscribe(_ => dateResult.SetButton(isShown: true)).AddTo(this);
        return Result.Next;
    }

    protected override Result OnExit()
    {
        dateResult.Node.ActiveSelf = false;
        handle?.Dispose();
        WayHome.Forget();
        Share.DateSceneManager.ExitScene();
        return Result.Next;
    }

    void ClickCharm()
    {
        if (!Share.DateSpot.IsGetCharm())
            Dialog.Instance.AddConfirmDialog(Word.DATING_HOW_TO_GET_CHARM_DIALOG_TITLE,
                Word.DATING_HOW_TO_GET_CHARM_DIALOG, "OK").Subscribe().AddTo(this);
    }
}
