using Nerith.Auralis;
using Nerith.UI;
using static Nerith.Game.Tests.Controls.Exhibit;

namespace Nerith.Game.Tests.Controls;

public sealed class ControlTests
{
    [Theory]
    [InlineData("abcdefghij", 6, "abcde…")]
    [InlineData("abcdefghij", 10, "abcdefghij")]
    [InlineData("abcdefghij", 0, "abcdefghij")]
    [InlineData("<color=red>abcdefgh</color>ij", 6, "<color=red>abcde</color>…")]
    [InlineData("<b><size=9>abcdefgh</size></b>", 3, "<b><size=9>ab</size></b>…")]
    [InlineData("<b>a<b>b</b>cdef</b>", 4, "<b>a<b>b</b>c</b>…")]
    [InlineData("ab<b>cd</b>", 3, "ab…")]
    [InlineData("a<b<c>defg", 6, "a<b<c…")]
    [InlineData("ab<CR>cd<CR>ef", 4, "ab\nc…")]
    [InlineData("a𠮷野家", 3, "a…")]
    public async Task A_cut_text_keeps_its_tags_whole(string text, int visible, string shown)
    {
        await using var player = await Session.Offline();
        var label = Show<TextEx>("<Text/>");
        label.SetTextWithEllipsis(text, visible);
        Assert.Equal(shown, label.Value);
    }

    [Fact]
    public async Task Texts_fill_in_markers_and_fit_but_show_other_players_words_as_they_are()
    {
        await using var player = await Session.LoggedIn();
        var label = Show<TextEx>("<Text size='110 30' wraps='false'>&lt;USER_NAME>さん</Text>");
        Assert.Equal("アオバさん", label.Value);
        label.SetText("<USER_NAME>のサポートカード");
        Assert.Equal("アオバのサ…", label.Value);
        label.Quad.Width = 900;
        label.SetLiteral("<b><USER_NAME></b><CR>");
        Assert.Equal(["<b><USER_NAME></b><CR>"], label.LinesShown);
    }

    [Theory]
    [InlineData("<Button/>", 10266, true)]
    [InlineData("<Button looksDisabled='true'/>", 10266, true)]
    [InlineData("<Button interactable='false'/>", 10267, false)]
    [InlineData("<Button enabledSoundID='se_0268_sys_tap_back'/>", 10268, true)]
    [InlineData("<Button isSePlay='false'/>", 0, true)]
    [InlineData("<Toggle/>", 10266, true)]
    [InlineData("<Toggle interactable='false'/>", 10267, false)]
    public async Task A_press_sounds_whether_it_is_taken_or_refused(string control, int sound, bool acts)
    {
        await using var player = await Session.LoggedIn();
        var node = Show(control);
        var (heard, acted, refused) = (0, false, false);
        SoundManager.Instance.SePlayer.OnPlay += played => heard = played.SoundData.Id;
        node.Get<Button>()?.Clicked.Subscribe(_ => acted = true);
        node.Get<Toggle>()?.Changed.Subscribe(_ => acted = true);
        node.Get<ToggleEx>()?.DisableAction.Subscribe(_ => refused = true);
        await player.TapAt(667, 375);
        Assert.Equal((sound, acts, !acts && node.Get<Toggle>() is not null), (heard, acted, refused));
    }

    [Fact]
    public async Task A_button_leads_its_switch_and_every_switcher_follows()
    {
        await using var player = await Session.Offline();
        var button = Show<ButtonEx>("""
            <Button with="UISwitch UIButtonSwitcher" mode="Selectable" uiSwitch=".">
              <settings><InteractiveSetting mode="Disable" interactable="false"/><InteractiveSetting mode="Selectable"/></settings>
              <Node name="lock" with="UIActiveSwitcher">
                <settings>
                  <ActiveSetting mode="Selectable" active="false"/>
                  <ActiveSetting mode="Disable"/><ActiveSetting mode="Disable" active="false"/>
                </settings>
              </Node>
              <Text name="label" with="UITextSwitcher" duration="1" value="開く">
                <settings><TextSetting mode="Disable" text="封印"/></settings>
              </Text>
              <Image name="hidden" active="false" with="UIColorSwitcher">
                <settings><ColorSetting mode="Disable" color="#000000"/></settings>
              </Image>
              <UISwitch>
                <Node name="foreign" with="UIActiveSwitcher"><settings><ActiveSetting mode="Disable" active="false"/></settings></Node>
              </UISwitch>
            </Button>
            """);
        var label = Find<Text>("label");
        Assert.False(Find<Quadnode>("lock").IsActive);
        button.Interactable = false;
        Assert.Equal((true, true, Color.Black),
            (Find<Quadnode>("lock").IsActive, Find<Quadnode>("foreign").IsActive, Find<Image>("hidden").Color));
        Step(0.25f);
        Assert.Equal(("開く", 0.5f), (label.Value, label.Alpha));
        Step(0.5f);
        Assert.Equal(("封印", 0.5f), (label.Value, label.Alpha));
        button.Node.Get<UISwitch>()!.SetMode(SwitchMode.Selectable);
        Assert.Equal((true, 1f), (button.Interactable, label.Alpha));
    }

    [Theory]
    [InlineData("dependence", "010", "010")]
    [InlineData("independence", "110", "111")]
    public async Task Numbered_elements_replace_each_other_or_not(string type, string afterOne, string afterMany)
    {
        await using var player = await Session.Offline();
        var elements = Show<PrefabSwitch>($"<PrefabSwitch type='{type}'><Node each='1..3'/></PrefabSwitch>");
        elements.Init();
        elements.TurnOnElement(1);
        elements.TurnOnElement(7);
        Assert.Equal(afterOne, On());
        elements.TurnOnElements(4);
        Assert.Equal(afterMany, On());

        string On() => string.Concat(elements.Node.Children.Select(child => child.ActiveSelf ? 1 : 0));
    }

    [Fact]
    public async Task A_count_starts_from_the_last_target_and_a_plain_change_ends_it()
    {
        await using var player = await Session.Offline();
        var number = Show<NumberTextEx>("<Text with='NumberTextEx'/>");
        var text = number.Node.Get<Text>()!;
        number.ChangeText("{0}", 100, true);
        Step(0.5f);
        Assert.Equal("75", text.Value);
        number.ChangeText("{0}", 200, true);
        Step(0.5f);
        Assert.Equal("175", text.Value);
        number.ChangeText("{0:N0} G", 5000, false);
        Step(1);
        Assert.Equal("5,000 G", text.Value);
    }

    [Fact]
    public async Task A_tab_group_multiplies_its_tab_and_each_switches_by_itself()
    {
        await using var player = await Session.Offline();
        var group = Show<TabGroup>("""
            <HorizontalLayout size="300 100" with="TabGroup" tabNum="3"><Button name="Tab" with="Tab" clicked="Click"/></HorizontalLayout>
            """);
        await player.Frames();
        Find<Tab>("Tab2").IsSelectable = false;
        await player.Tap("Tab1");
        await player.Tap("Tab2");
        var on = new List<bool>();
        group.ForEachTab<Tab>(tab => on.Add(tab.IsOn));
        Assert.Equal([false, true, false], on);
    }
}
