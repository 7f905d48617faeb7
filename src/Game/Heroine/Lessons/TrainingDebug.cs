using System.ComponentModel;
using System.Text.Json;
using Nerith.Api.Training;
using Nerith.Developer;
using Nerith.UI;

namespace Nerith.Training;

/// <summary>Switches to try lessons without a server, or with shorter times. Only debug builds have them.</summary>
[Category("Training")]
public sealed class TrainingDebug
{
    bool isLocalTraining, isDebugGUITraining;

    public static TrainingDebug Instance { get; } = new();

    /// <summary>
    /// Whether the switches work. In the shipped game they read false, and turning them on does nothing.
    /// </summary>
    static bool IsAvailable => DeveloperMenu.IsAvailable;

    /// <summary>Keeps the lessons on this device, and sends no requests about them.</summary>
    [DisplayName("LocalTraining")]
    public bool IsLocalTraining
    {
        get => IsAvailable && isLocalTraining;
        set => isLocalTraining = value;
    }

    /// <summary>Uses the two times below instead of those of the game's rules.</summary>
    [DisplayName("DebugGUITraining")]
    public bool IsDebugGUITraining
    {
        get => IsAvailable && isDebugGUITraining;
        set => isDebugGUITraining = value;
    }

    /// <summary>Seconds of charge that can be held.</summary>
    [Category("■基礎情報"), DisplayName("最大チャージ時間(s)")]
    public long MaxChargeTime { get; set; } = 12 * GameDefine.SECOND_OF_HOUR;

    /// <summary>Seconds of training for a reward.</summary>
    [Category("■基礎情報"), DisplayName("報酬獲得時間(s)")]
    public long RewardSpan { get; set; } = 6 * GameDefine.SECOND_OF_HOUR;

    public void OpenView() => MainCanvas.AddTrainingView();
}

public static partial class Utility
{
    /// <summary>Sets the charge of lessons that are kept on this device.</summary>
    internal static void SetLocalCharge(long seconds) =>
        LocalUser.Instance.UpdateTrainingData(DummySurver.SetCharge(Math.Clamp(seconds, 0, MaxChargeTime)).Data);

    /// <summary>
    /// Stands in for the server in local lessons: the same rules, one piece for each reward, and no experience.
    /// </summary>
    static class DummySurver
    {
        const string LOCAL_SAVE_KEY = "TD";

        public static Response Get() => Answer(static _ => { });

        public static Response SetMember(IReadOnlyList<int> members) => Answer(data => data.Seat(members));

        public static Response Charge(IEnumerable<TrainingItemData> items) => Answer(data =>
        {
            data.Charge(ChargeTime(items), MaxChargeTime);
            foreach (var item in items.Where(static item => item.ConsumeNum != 0))
                if (LocalUser.Instance.GetTUserItemInventoryFromItemID(item.ItemID)?.Clone() is { } held)
                {
                    held.Quantity -= item.ConsumeNum;
                    LocalUser.Instance.UpdateTUserItemInventory(held);
                }
        });

        public static Response SetCharge(long seconds) => Answer(data => data.ChargedTime = seconds);

        static Response Answer(Action<TrainingData> change)
        {
            var data = Load();
            data.MoveTo(CurrentUnixTime);
            var news = new ResponseGet();
            foreach (var frame in data.OccupiedFrames())
            {
                var pieces = frame.Collect(RewardSpan);
                var character = LocalUser.Instance.GetTUserCharacterInventoryByCharaId(frame.CharacterID)?.Clone();
                if (pieces == 0 || character is null)
                    continue;
                character.Fragment += pieces;
                news.TUserCharacterInventoryList.Add(character);
            }
            change(data);
            GamePlayerPrefs.Instance.SetString(LOCAL_SAVE_KEY, JsonSerializer.Serialize(data));
            return new(data, news);
        }

        static TrainingData Load() => GamePlayerPrefs.Instance.GetString(LOCAL_SAVE_KEY) is { Length: > 0 } saved
            ? JsonSerializer.Deserialize<TrainingData>(saved)!
            : new TrainingData { StartTime = CurrentUnixTime };
    }
}
