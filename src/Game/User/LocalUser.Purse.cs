/*
 * Keeps the player's balances and the state of the stamina as they were last told. UpdateUser
 * writes them from the account record, and the narrower update methods replace single values
 * rather than add to them. Stamina is not advanced here: a reader has to combine the told value,
 * the recovery times and StaminaCountedAt to get the present one.
 */
using Nerith.Api.DataUserStamina;

namespace Nerith.General;

// Currencies and stamina.
public sealed partial class LocalUser
{
    readonly ReactiveProperty<int> freeCrystal = new();
    readonly ReactiveProperty<int> paidCrystal = new();
    readonly ReactiveProperty<int> purchaseMonth = new();
    readonly ReactiveProperty<int> gold = new();
    readonly ReactiveProperty<int> friendPoint = new();
    readonly ReactiveProperty<int> stamina = new();
    readonly ReactiveProperty<int> staminaMax = new();
    readonly ReactiveProperty<int> staminaRecoveryTime = new();
    readonly ReactiveProperty<int> staminaRecoverySpecifiedTime = new();
    readonly ReactiveProperty<int> staminaRecoveryMaxTime = new();
    /// <summary>
    /// UpdateUser writes this and the maximum and then HardQuestRightsDay, so that a reader can
    /// tell whether the count is still today's.
    /// </summary>
    readonly ReactiveProperty<int> hardQuestChallengeRights = new();
    readonly ReactiveProperty<int> hardQuestChallengeRightsMax = new();

    public ReadOnlyReactiveProperty<int> FreeCrystal => freeCrystal;
    public ReadOnlyReactiveProperty<int> PaidCrystal => paidCrystal;
    /// <summary>
    /// Summed at each read and not a stream: to follow the total, subscribe to both parts.
    /// </summary>
    public int TotalCrystal => freeCrystal.Value + paidCrystal.Value;
    public ReadOnlyReactiveProperty<int> PurchaseMonth => purchaseMonth;
    public ReadOnlyReactiveProperty<int> Gold => gold;
    public ReadOnlyReactiveProperty<int> FriendPoint => friendPoint;
    public ReadOnlyReactiveProperty<int> Stamina => stamina;
    public ReadOnlyReactiveProperty<int> StaminaMax => staminaMax;
    public ReadOnlyReactiveProperty<int> StaminaRecoveryTime => staminaRecoveryTime;
    public ReadOnlyReactiveProperty<int> StaminaRecoverySpecifiedTime => staminaRecoverySpecifiedTime;
    public ReadOnlyReactiveProperty<int> StaminaRecoveryMaxTime => staminaRecoveryMaxTime;
    public ReadOnlyReactiveProperty<int> HardQuestChallengeRights => hardQuestChallengeRights;
    public ReadOnlyReactiveProperty<int> HardQuestChallengeRightsMax => hardQuestChallengeRightsMax;

    /// <summary>The day to which the number of tries at hard quests belongs.</summary>
    public int HardQuestRightsDay { get; private set; }

    /// <summary>The <see cref="Time.Real"/> from which the times of the stamina count.</summary>
    public double StaminaCountedAt { get; private set; }

    public void UpdateStamina(Stamina? record)
    {
        // Without a record, the value, the times and the maximum all stay as they were.
        if (record is null)
            return;
        UpdateStamina(record.Stamina_, record.StaminaRecoveryTime, record.StaminaRecoverySpecifiedTime,
            record.StaminaRecoveryMaxTime);
        staminaMax.Value = record.StaminaMax;
    }

    /// <param name="countedAt">The <see cref="Time.Real"/> at which these were true, if not the present.</param>
    public void UpdateStamina(int value, int recoveryTime, int recoverySpecifiedTime, int recoveryMaxTime,
        double? countedAt = null)
    {
        // Set first, because it notifies nobody: subscribers woken by the lines below then find
        // the matching start. With Time.Real at 100 and countedAt at 90, 10 of the recovery time
        // have already passed.
        StaminaCountedAt = countedAt ?? Time.Real;
        stamina.Value = value;
        staminaRecoveryTime.Value = recoveryTime;
        staminaRecoverySpecifiedTime.Value = recoverySpecifiedTime;
        staminaRecoveryMaxTime.Value = recoveryMaxTime;
    }

    /// <summary>
    /// Leaves the recovery times and StaminaCountedAt alone, so a running countdown goes on.
    /// </summary>
    public void UpdateStamina(int value) => stamina.Value = value;

    public void UpdateCrystal(int paid, int free)
    {
        // Going from 100 free and 20 paid to 50 and 30, a subscriber to FreeCrystal reads a
        // TotalCrystal of 70 here; 80 holds after the next line.
        freeCrystal.Value = free;
        paidCrystal.Value = paid;
    }

    public void UpdateGold(int amount) => gold.Value = amount;
}
