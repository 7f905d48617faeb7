using Nerith.Master;
using static Nerith.General.eRewardTypes;
using static Nerith.Master.MasterData0.Types;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Game.Tests;

/// <summary>What is worked out from the master data, on a few rows of its own.</summary>
public sealed class LookupTests
{
    public LookupTests() => Install("リーゼ");

    [Theory]
    [InlineData(5, -1, 0)]
    [InlineData(10, 1, 0)]
    [InlineData(60, 1, 0.5f)]
    [InlineData(110, 2, 0)]
    [InlineData(309, 2, 0.995f)]
    [InlineData(99999, 3, 1)]
    public void Experience_gives_a_level_and_the_way_to_the_next(int exp, int level, float rate) => Assert.Equal(
        (level, rate), (MasterData.GetLevel(exp, eExpType.Card, otherwise: -1), MasterData.GetExpRate(exp, eExpType.Card)));

    [Theory]
    [InlineData(eExpType.Card, 2, 110)]
    [InlineData(eExpType.Card, 0, -1)]
    [InlineData(eExpType.Card, 4, -1)]
    [InlineData(eExpType.Skill, 1, -1)]
    public void A_level_begins_at_its_row_of_its_own_curve(eExpType curve, int level, int exp) =>
        Assert.Equal(exp, MasterData.GetExp(level, curve, otherwise: -1));

    [Theory]
    [InlineData(Item, 13, "星の砂", "光る\n砂")]
    [InlineData(Item, 14, null, "---")]
    [InlineData(Fragment, 101, "リーゼ・アルト【星詠み】のピース", "ピース")]
    [InlineData(Parameter, 2, "ATK", "キャラクターの\n物理攻撃力が上昇します")]
    [InlineData(HeroineStory, 9, null, "---")]
    [InlineData(RankMedal, 0, "ランクメダル", "")]
    public void A_reward_has_a_name_and_a_description(eRewardTypes kind, int id, string? name, string description) =>
        Assert.Equal((name, description), (MasterData.GetRewardName(kind, id), MasterData.GetRewardDescription(kind, id)));

    [Theory]
    [InlineData(Crystal, GameDefine.PAID_CRYSTAL_ONLY_CONSUME_ID, 20)]
    [InlineData(Crystal, GameDefine.NORMAL_AND_PAID_CRYSTAL_CONSUME_ID, 120)]
    [InlineData(SoulPoint, 6, 0)]
    [InlineData(WeaponMaterial, 1, 0)]
    public async Task A_cost_can_be_paid_up_to_what_is_held(eRewardTypes kind, int id, int held)
    {
        await using var player = await Session.Offline();
        LocalUser.Instance.UpdateCrystal(paid: 20, free: 100);
        Assert.Equal((false, true), (MasterData.IsShortage(kind, id, held), MasterData.IsShortage(kind, id, held + 1)));
    }

    [Fact]
    public void Words_for_comments_follow_the_names_of_the_heroines()
    {
        Assert.Equal("リーゼ", MasterData.GetMCommentWord(17)!.word);
        Install("リズ");
        Assert.Equal("リズ", MasterData.GetMCommentWord(17)!.word);
    }

    [Theory]
    [InlineData(1, 50, 1, 584)]
    [InlineData(29, 100, 1, 612)]
    [InlineData(160, 150, 1, 743)]
    [InlineData(161, 151, 1, 744)]
    [InlineData(316, 306, 2, 584)]
    [InlineData(373, 295, 1, 1562)]
    [InlineData(383, 305, 1, 1572)]
    public void A_pose_has_its_points_its_heroine_and_its_motion(int id, int points, int heroine, int motion)
    {
        var pose = MasterData.GetMPhotoBodyMotion(id)!;
        Assert.Equal((points, heroine, motion), (pose.photo_point, pose.character_id, pose.animation_id));
    }

    [Theory]
    [InlineData(1, 7, 1)]
    [InlineData(14, 147, 364)]
    [InlineData(20, 107, 348)]
    public void A_costume_begins_with_the_plain_face_and_pose_of_its_heroine(int id, int face, int pose)
    {
        var costume = MasterData.GetMPhotoCostume(id)!;
        Assert.Equal((face, pose), (costume.default_photo_face_motion_id, costume.default_photo_body_motion_id));
    }

    static void Install(string heroine) => MasterData.Install(
        new() { MItem = { new MItem { Id = 13, Name = "星の砂", Description = "光る<CR>砂" } } }, new(), new MasterData2
        {
            MHeroine = { new MHeroine { Id = 1, Name = $"{heroine}・アルト", PersonalName = heroine } },
            MCharacter = { new MCharacter { Id = 101, HeroineId = 1, Name = "星詠み" } },
            MGrowthExp =
            {
                Step(1, eExpType.Card, 3, 310), Step(2, eExpType.Card, 1, 10),
                Step(3, eExpType.Weapon, 2, 50), Step(4, eExpType.Card, 2, 110)
            }
        });

    static MGrowthExp Step(int id, eExpType curve, int level, int exp) => new() { Id = id, Type = (int)curve, Level = level, Exp = exp };
}
