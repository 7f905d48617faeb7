using static Nerith.General.eMissionCategory;
using MissionData = Nerith.Api.DataUserMission.MissionData;

namespace Nerith.Server.Tests;

/// <summary>What missions ask for counts when the game does it, by the operation that a player's taps lead to.</summary>
public sealed class MissionDeedTests(Battlefield field) : IClassFixture<Battlefield>
{
    /// <summary>Missions about other missions, and about days, which pass without any operation.</summary>
    static readonly eMissionCategory[] others = [Login, ClearMission, PanelComplete];

    /// <summary>The operation that completes each kind of mission.</summary>
    public static TheoryData<eMissionCategory, string> Deeds => new()
    {
        { DrawGacha, "gacha/draw" }, { ArrivalCountCard, "gacha/draw" }, { OrderFormation, "deck/set" }, { BuyShop, "shop/buy" },
        { GrowCard, "card/grow" }, { ArrivalLevelCard, "card/grow" }, { ArrivalCardSkill, "card/upgrade_skill" },
        { CharacterGrow, "character/grow" }, { ArrivalLevelChara, "character/grow" }, { BreakthroughChara, "character/increase" },
        { GenerateWeapon, "weapon/create" }, { GrowWeapon, "weapon/grow" }, { UnlockSphere, "heartscope/release" },
        { CompleteLesson, "training/get" }, { DoDate, "dating/end" }, { DoPvP, "pvp/end" }, { ArrivalRankPvP, "pvp/end" },
        { OrderClearQuest, "story/end" }, { ArrivalPlayerLevel, "story/end" }, { OrderClearDungeon, "dungeon/end" },
        { OrderClearEventQuest, "raid/receive_reward" }, { ArrivalEventPoint, "raid/receive_reward" }
    };

    [Fact]
    public void Every_kind_of_mission_has_its_deed() => Assert.Equal(
        Testbed.Master.Rows<MMission>().Select(static row => row.Task).Distinct().Except(others).Order(),
        Deeds.Select(static deed => (eMissionCategory)deed[0]).Order());

    [Theory]
    [MemberData(nameof(Deeds))]
    public void The_deed_counts(eMissionCategory task, string path)
    {
        if (task == CompleteLesson)
        {
            // Each charge lasts for half an hour, and a lesson for four.
            field.Prepare(["training/set_member", .. Enumerable.Repeat("training/charge", 8)]);
            field.GoOn(TimeSpan.FromDays(1));
        }
        else
            field.Prepare(path);
        field.Veteran.Change(static player =>
        {
            // One of each is close to what missions ask for. All missions are open and begin anew.
            player.Cards.Last().Level = 30;
            player.Cards.Last().SkillLevel = 3;
            player.Characters.Last().Level = 60;
            player.State<MissionLog>().Counts.Clear();
            foreach (var record in player.All<MissionData>())
                (record.Value, record.IsClear, record.IsReceipt) = (0, 0, 1);
        });
        Battlefield.Call(field.Veteran, path, Battlefield.Honest(field.Veteran, path)!);
        Assert.Contains(field.Veteran.Read(static player => player.All<MissionData>().ToList()),
            record => record.Value > 0 && Testbed.Master.Get<MMission>(record.MissionId).Task == task);
    }
}
