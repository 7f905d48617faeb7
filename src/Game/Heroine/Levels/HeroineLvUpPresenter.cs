namespace Nerith.UI;

/// <summary>Celebrates the heroines who have risen a level; briefly while quests repeat by themselves.</summary>
public sealed class HeroineLvUpPresenter : AnimationPresenterBase<HeroineLvUpArgument>
{
    static readonly TimeSpan whileRepeating = TimeSpan.FromSeconds(2.5);

    [Authored] readonly HeroineLvUpView view = null!;

    protected override void OnAwake(HeroineLvUpArgument data)
    {
        base.OnAwake(data);
        view.Set(data);
        if (ResumeSettings.Instance.remainAutoQuestTimes.Value >= 1)
            R3.Observable.Timer(whileRepeating).Subscribe(_ => Next()).AddTo(this);
    }
}
