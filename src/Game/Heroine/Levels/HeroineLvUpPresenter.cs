namespace Nerith.UI;

/// <summary>Celebrates heroines who have reached a new level. While quests repeat automatically, it closes by itself.</summary>
public sealed class HeroineLvUpPresenter : AnimationPresenterBase<HeroineLvUpArgument>
{
    static readonly TimeSpan whileRepeating = TimeSpan.FromSeconds(2.5);

    [Authored] readonly HeroineLvUpView view = null!;

    protected override void OnAwake(HeroineLvUpArgument data)
    {
        base.OnAwake(data);
        view.Set(data);
        if (QuestUtility.IsRepeating)
            R3.Observable.Timer(whileRepeating).Subscribe(_ => Next()).AddTo(this);
    }
}
