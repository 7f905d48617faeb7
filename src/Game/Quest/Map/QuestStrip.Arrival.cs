using Nerith.Effect;
using static Nerith.General.SoundDefine;

namespace Nerith.UI;

// What is shown when the player comes back to a map: first the rewards, then the quests that have opened.
public sealed partial class QuestStrip
{
    /// <summary>Seconds: from one quest to the next, of each one's light, and of the pause after it.</summary>
    const float DelayTime = 0.2f, EffectTime = 2, OffsetTime = 0.1f;

    /// <summary>Seconds after which a press ends the announcement. An earlier one may have been meant for the rewards.</summary>
    const double Grace = 0.5;

    const float PathTime = 0.6f, ShrunkScale = 0.86f, BurstScale = 1.22f;

    readonly List<EffHandle> effects = [];
    readonly List<Routine> announcements = [];
    Tween? tween;

    static bool IsPressed => Input.Primary.WentDown || Input.WentDown(Key.Enter) || Input.WentDown(Key.Space);

    /// <summary>Shows the new rewards and the quests that have opened. Ends when the map can be used.</summary>
    public IEnumerator<Wait> Arrive(UIView screen)
    {
        // The loading screen may still cover a map that has opened.
        yield return Wait.Until(() => screen.IsOpen && !Loading.IsShown);
        yield return Wait.For(RewardGetPresenter.ShowQuestRewards());
        if (IsNewQuestOpen)
            yield return Wait.For(OpenNewQuests([.. createdList.Where(static entry => entry.IsNew)]));
        // Whoever uses keys goes on from here, and not from what was in reach while the map was still opening.
        if (Selection.IsShown && NextButton is { } next)
            Selection.Select(next);
    }

    protected override void OnDestroy() => StopAnnouncing();

    IEnumerator<Wait> OpenNewQuests(List<Entry> opened)
    {
        // Neither mouse nor keys go elsewhere before the player has seen what is new, or has pressed because it is known.
        TouchGuard.Show();
        var heeds = Time.UnscaledNow + Grace;
        // The view follows the paths as they open.
        tween = Content.SlideXTo(Centring(opened[^1]), PathTime + DelayTime * (opened.Count - 1)).Ease(Ease.SineInOut);
        announcements.AddRange(opened.Select((entry, index) => Run(OpenNewQuest(entry, DelayTime * index))));
        try
        {
            yield return Wait.Until(() => announcements.TrueForAll(static announcement => announcement.IsDone)
                || IsPressed && Time.UnscaledNow >= heeds);
            foreach (var entry in opened.Where(static entry => entry.Node.IsAlive))
            {
                entry.Node.SetModeForDifficulty(QuestNode.New);
                entry.Node.Body.LocalScale = Vector3.One;
                entry.Path?.Share = 1;
            }
            if (opened[^1].Node.IsAlive)
                ScrollPos = Centring(opened[^1]);
        }
        finally
        {
            StopAnnouncing();
        }
    }

    /// <summary>Lights the path to the quest, which shrinks a little and then springs open.</summary>
    IEnumerator<Wait> OpenNewQuest(Entry entry, float delay)
    {
        yield return Wait.Seconds(delay);
        var body = entry.Node.Body;
        effects.AddRange(QuestUtility.CreateReleaseEpisodeEffect(entry.Node.Transform, !BattleObject.IsHard()));
        SoundUtility.PlaySE(eSoundIDs.se_0306_sys_cmn_box_unlock);
        for (var time = 0f; time < EffectTime / 2; time += Time.Delta)
        {
            entry.Path?.Share = MathF.Min(time / PathTime, 1);
            body.LocalScale = new(float.Lerp(1, ShrunkScale, MathF.Pow(time / (EffectTime / 2), 3)));
            yield return Wait.Frame;
        }
        entry.Node.SetModeForDifficulty(QuestNode.Open);
        SoundUtility.PlaySE(eSoundIDs.se_0307_sys_unlock);
        body.LocalScale = new(BurstScale);
        body.ScaleTo(1, EffectTime / 4).Ease(Ease.BackOut);
        yield return Wait.Seconds(EffectTime / 2 + OffsetTime);
    }

    void StopAnnouncing()
    {
        if (announcements.Count == 0)
            return;
        Routine[] running = [.. announcements];
        announcements.Clear();
        foreach (var announcement in running)
            announcement.Stop();
        tween?.Kill();
        if (UIManager.IsInstance)
            effects.ForEach(static effect => UIManager.Instance.StopEffect(effect, isHide: false));
        effects.Clear();
        TouchGuard.Hide();
    }
}
