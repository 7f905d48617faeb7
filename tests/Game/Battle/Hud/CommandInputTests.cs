using System.Numerics;
using Nerith.Battle;
using Nerith.Battle.UI;
using static Nerith.Game.Tests.Battle.HudScenes;

namespace Nerith.Game.Tests.Battle;

public sealed class CommandInputTests
{
    static ICharacterStatus[] Foes => Fighting.Context.Status.Enemies.Statuses;

    static BattleSkillDetail Detail => Part("battleSkillDetail").Get<BattleSkillDetail>()!;

    static SkillIcon Button(string name) => Part(name).Get<SkillIcon>()!;

    [Fact]
    public async Task The_last_skill_that_was_tapped_hits_the_target_that_is_tapped()
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();
        var skill = Fighting.Actor.Skills[1];

        await player.Tap("btnAttack");
        await player.Tap("skill1");
        await player.Read(skill.Data.Name);
        Assert.Equal([false, true], new[] { Button("btnAttack").Selected, Button("skill1").Selected });
        await player.Tap("selectorPlates/target[2]/body");

        var input = await Taken(player);
        Assert.Equal((skill, Foes[2]), (input.skill, input.selectedTarget));
        await player.WaitUntilGone("btnAttack");
        Assert.DoesNotContain(Hud.Binding.SelectorPlates, static plate => plate.Node.ActiveSelf);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_second_tap_on_a_command_aims_it_at_the_likeliest_target_unless_the_menu_forbids(bool isDouble)
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();
        if (!isDouble)
        {
            await player.Tap("btnMenu");
            await player.Tap("toggleDouble");
            await player.Tap("btnResume");
        }

        await player.Tap("btnAttack");
        await player.Frames(2);
        await player.Tap("btnAttack");

        if (isDouble)
        {
            var input = await Taken(player);
            var element = input.skill.Data.Effects[0].Element;
            Assert.Equal(Foes.Max(foe => element.Compare(foe.ELM)), element.Compare(input.selectedTarget!.ELM));
        }
        else
        {
            await player.Wait(0.5);
            Assert.True(Fighting.Manager!.IsUserInput);
        }
    }

    [Theory]
    [InlineData(Key.Enter)]
    [InlineData((Key)'1')]
    public async Task Keys_choose_command_and_target_but_not_through_the_menu(Key confirming)
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();
        await player.Wait(0.5);
        await player.Press((Key)'m');
        await player.Wait(0.5);
        await player.Press((Key)'1');
        Assert.False(Button("btnAttack").Selected);
        await player.Back();
        await player.Wait(0.5);

        await player.Press((Key)'1');
        await player.Wait(1);
        var fromLeft = Enumerable.Range(0, 3).OrderBy(static slot => Hud.Binding.SelectorPlates[slot].Transform.LocalPosition.X).ToList();
        // They begin at the target that is weak against the attack.
        var weak = Array.FindIndex(Hud.Binding.SelectorPlates, static plate => plate.Shows("iconTargetWeak"));
        Assert.Same(Hud.Binding.SelectorPlates[weak].Btn, Selection.Current);
        await player.Press(Key.Right);
        await player.Press(confirming);

        Assert.Same(Foes[fromLeft[(fromLeft.IndexOf(weak) + 1) % 3]], (await Taken(player)).selectedTarget);
    }

    [Fact]
    public async Task A_skill_that_cannot_be_used_says_why_and_is_not_chosen()
    {
        await using var player = await (Ordinary with
        {
            Prepare = static battle =>
            {
                Charge(battle);
                foreach (var friend in battle.friends)
                    (friend.Skills[1].Seal, friend.Skills[2].SP) = (true, 0);
            }
        }).Start();
        await player.WaitForTurn();
        await player.Wait(0.5);

        foreach (var (button, reason) in new[] { ("skill1", "封印されています"), ("skill2", "使用できません") })
        {
            var position = ((Quadnode)Button(button).Transform).ToScreen(default);
            await player.TapAt(position.X, Canvas.Reference.Y - position.Y);
            await player.Read(reason);
            Assert.False(Button(button).Selected);
        }
        Assert.True(Button("skill1").Shows("ready"));
        Assert.False(Button("skill2").Shows("ready"));
        Assert.DoesNotContain(Hud.Binding.SelectorPlates, static plate => plate.Node.ActiveSelf);
    }

    [Fact]
    public async Task A_long_press_explains_a_skill_without_choosing_it()
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();
        var skills = Fighting.Actor.Skills;

        await Task.WhenAll(player.Hold("skill2", 1), player.Read(skills[2].Data.Name));
        await player.WaitUntilGone("battleSkillDetail");
        await player.Tap("btnAttack");
        await Task.WhenAll(player.Hold("skill1", 1), player.Read($"消費SP：{skills[1].Data.SP}"));

        Assert.Equal(skills[0].Data.Name, Detail.TextOf("txtName"));
        Assert.DoesNotMatch(@"\{0\}|<%", Detail.TextOf("txtDetail"));
        Assert.False(Button("skill1").Selected);
    }

    /// <summary>Before a command is chosen, and when a mark lies over the body.</summary>
    [Fact]
    public async Task A_long_press_on_an_enemy_explains_it_and_chooses_nothing()
    {
        await using var player = await Ordinary.Start(Taught);
        await player.WaitForTurn();
        await ExplainedBy(player.Hold("enemyStatusBarPlates/enemy[1]/body", 1));
        await ExplainedBy(HoldBody());
        await player.Tap("btnAttack");
        await ExplainedBy(player.Hold("selectorPlates/target[1]/body", 1));
        await ExplainedBy(HoldBody());
        Assert.True(Fighting.Manager!.IsUserInput);

        Task HoldBody() => player.DragAt(BesideMark(Foes[1]).X, BesideMark(Foes[1]).Y, right: 0, down: 0, seconds: 1);

        async Task ExplainedBy(Task press)
        {
            await press;
            await player.Read(Foes[1].Data.Name);
            Assert.True(Hud.Binding.StatusChangeView.IsOpen);
            await player.Press(Key.Escape);
            await player.Until(static () => !Hud.Binding.StatusChangeView.IsOpen, "the popup to close");
        }
    }

    [Theory]
    [InlineData(2, "enemyStatusBarPlates/enemy[1]/body")]
    [InlineData(1, "raidStatusBarPlate/body")]
    [InlineData(0, null)]
    [InlineData(1, null)]
    public async Task Whoever_is_tapped_while_a_target_is_asked_for_is_the_target(int slot, string? plate)
    {
        await using var player = await WithBoss.Start(Taught);
        await player.WaitForTurn();
        await player.Tap("btnAttack");
        await player.Wait(1);
        var target = Foes[slot];

        if (plate is null)
            await player.TapAt(BesideMark(target).X, BesideMark(target).Y);
        else
            await player.Tap(plate);

        Assert.Same(target, (await Taken(player)).selectedTarget);
        Assert.False(Hud.Binding.StatusChangeView.IsOpen);
    }

    [Fact]
    public async Task With_fewer_skills_the_assist_button_still_calls_the_assist_and_only_once()
    {
        await using var player = await (Ordinary with { Cards = [] }).Start();
        await player.WaitForTurn();
        Assert.False(Part("skill2").ActiveSelf);

        await player.Tap("btnAssist");
        await player.Read("消費SP：0");
        await player.Tap("btnAssist");

        Assert.Same(Fighting.Context.Status.Assist, (await Taken(player)).user);
        await player.WaitForTurn();
        Assert.False(Button("btnAssist").Interactable);
    }

    [Theory]
    [InlineData(eElementType.Fire, true, "iconTargetWeak iconTargetResist iconTarget")]      // against wind, water and fire
    [InlineData(eElementType.Water, false, "iconTarget iconTarget iconTargetWeak")]
    [InlineData(eElementType.Normal, true, "iconTarget iconTarget iconTarget")]
    public async Task Marks_tell_weakness_resistance_and_a_whole_side(eElementType element, bool isSelectable, string marks)
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();
        await player.Tap("btnAttack");
        await player.Wait(1);

        Fighting.Manager!.Selector.Show(element, isSelectable, isPlay: false);

        var plates = Hud.Binding.SelectorPlates.Where(static plate => plate.Node.ActiveSelf).ToList();
        string[] kinds = ["iconTarget", "iconTargetWeak", "iconTargetResist"];
        Assert.Equal(marks.Split(' '), plates.Select(plate => kinds.Single(plate.Shows)));
        Assert.All(plates, plate => Assert.Equal(!isSelectable, plate.Shows("iconTargetAll")));
    }

    [Fact]
    public async Task A_heroines_card_takes_a_command_that_is_for_her()
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();
        var (selector, party) = (Fighting.Manager!.Selector, Fighting.Context.Friends.ToList());
        var card = Hud.StatusView.Node.AllBelow<CharacterIcon>().ElementAt(2).Button;
        await player.Tap("btnAttack");
        await player.Wait(1);
        card.Clicked.Invoke();
        Assert.False(selector.OnActionSelected.IsSignaled);

        Hud.Binding.Locator = [.. party.Select(static friend => friend.Locator)];
        selector.Show(eElementType.Normal, isSelectable: true, isPlay: true);
        card.Clicked.Invoke();
        Assert.Same(party[2], selector.OnActionSelected.Result);
    }

    [Fact]
    public async Task A_mark_tells_that_the_blow_would_come_back_and_keys_begin_elsewhere()
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();
        AddState.AddStateReflectAllImmediately(Foes[1], 2, 350, DurationType.Times);
        await player.Tap("btnAttack");
        await player.Wait(1);

        Assert.Equal([false, true, false], Enumerable.Range(0, 3).Select(static slot => Hud.Binding.SelectorPlates[slot].Shows("iconThrownBack")));
        await player.PortrayHud("thrown-back");
        // Enter also confirms what the mouse has begun.
        await player.Press(Key.Enter);
        Assert.NotSame(Foes[1], (await Taken(player)).selectedTarget);
    }

    [Fact]
    public async Task A_command_pressed_twice_touches_no_foe_that_only_waits_for_it_before_the_player_has()
    {
        const int resistingBiter = Foe.Biter + 1, weakStone = 1184;
        await using var player = await (Ordinary with { Waves = [[resistingBiter, weakStone]] }).Start();
        await player.WaitForTurn();
        Foes[1].EnemyPassive = new(SkillEnemyPassiveEffectType.SpecialAction_HP, 990, 1);
        Assert.Same(Foes[0], Likeliest());
        Foes[1].SubtractHP(Foes[1].HP / 20, null);
        Assert.Same(Foes[1], Likeliest());

        static ICharacterStatus Likeliest()
        {
            var selector = Fighting.Manager!.Selector;
            Hud.Binding.Locator = [.. Fighting.Context.Enemies.Select(static foe => foe.Locator)];
            selector.Show(eElementType.Fire, isSelectable: true, isPlay: true);
            selector.SelectLikeliest();
            return selector.OnActionSelected.Result.Status;
        }
    }

    [Fact]
    public async Task A_command_begins_at_a_weakness_even_behind_half_a_shell()
    {
        const int weak = 1271, resisting = 1273;
        await using var player = await (Ordinary with { Waves = [[resisting, weak]] }).Start();
        await player.WaitForTurn();
        AddState.AddStateBarrierImmediately(Foes[1], 2, 500, fix: 0);
        var selector = Fighting.Manager!.Selector;
        Hud.Binding.Locator = [.. Fighting.Context.Enemies.Select(static foe => foe.Locator)];
        selector.Show(eElementType.Water, isSelectable: true, isPlay: true, blow: SkillType.Skill);
        selector.SelectLikeliest();
        Assert.Same(Foes[1], selector.OnActionSelected.Result.Status);
    }

    [Fact]
    public async Task The_key_for_automatic_play_also_counts_while_a_skill_is_shown()
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();
        await player.Tap("skill1");
        await player.Wait(1);
        await player.Press(Key.Enter);
        await Taken(player);
        await player.Wait(0.7);
        await player.Press((Key)'a');
        await player.WaitFor(static () => Fighting.Context.AutoType == AutoType.On_SkillOff, "automatic play");
    }

    /// <summary>A point on a body that no mark or plate covers, from the upper left corner.</summary>
    static Vector2 BesideMark(ICharacterStatus unit)
    {
        var body = Fighting.Context.GetCharacter(unit)!;
        var steps = from side in new[] { 0, 0.3f, -0.3f, 0.5f, -0.5f }
                    from height in new[] { 0.1f, 0.3f, 0.5f, 0.7f, 0.9f }
                    select new Vector3(side, height, 0);
        var point = steps.Select(step => Fighting.Context.Camera.WorldToScreen(body.Transform.ToWorld(step)).AsVector2())
            .First(static point => Targets.InInterface(point) == Hud.Stage.Node);
        return point with { Y = Canvas.Reference.Y - point.Y };
    }

    /// <summary>The command that the battle has taken from the player.</summary>
    static async Task<UseSkillInput> Taken(TestPlayer player)
    {
        await player.WaitFor(static () => Fighting.Manager!.Step is ActionExecuted, "the action");
        return ((ActionExecuted)Fighting.Manager!.Step!).Input;
    }
}
