/*
 * Drives a page of controls through a robot player and checks it by pictures and by values. The
 * markup goes on one canvas and a selection ring on a second; the test then types, taps, scrolls,
 * drags and presses a key in a fixed order. Steps build on the state left by earlier ones, so they
 * cannot be reordered freely. At the end the components are looked up by node name and their
 * values compared as one string.
 */
using Nerith.Robot;

namespace Nerith.Engine.Tests;

/// <summary>
/// Every control of the theme on one working page, used by the robot and left as a player would leave it.
/// </summary>
public sealed class ControlsPage
{
    /// <summary>
    /// The parts at the top are templates whose {text} and {look} are filled in where they are
    /// used. The test finds controls by the names given here, so a rename must be made there too.
    /// Its result also depends on the starting values: volume 3, notices on, agree off.
    /// </summary>
    const string Page = """
        <Shape style="backdrop" fill="0">
          <part name="Label" needs="text"><Text value="{text}" style="name" size="300 24"/></part>
          <part name="Facet" needs="look text">
            <Button size="200 56" Shape.style="{look}"><Text value="{text}" style="button" alignment="middleCenter" fill="24 0"/></Button>
          </part>
          <part name="Tab" needs="text">
            <Toggle group="tabs" size="150 40" Shape.style="tab">
              <Text value="{text}" style="name" alignment="middleCenter" fill="0"/>
            </Toggle>
          </part>

          <Shape style="sheet" at="top left" offset="32 -32" size="600 686">
            <VerticalLayout fill="32 28" spacing="14">
              <Label text="名前"/>
              <TextField name="nameField" hint="名前を入力" limit="10" size="300 44"/>
              <Label text="誕生日"/>
              <HorizontalLayout size="400 44" spacing="16">
                <DropDown name="month" options="1月, 2月, 3月, 4月, 5月, 6月, 7月, 8月, 9月, 10月, 11月, 12月" size="150 44"/>
                <DropDown name="day" options="1日, 2日, 3日" size="150 44"/>
              </HorizontalLayout>
              <Label text="音楽の音量"/>
              <Slider name="volume" most="10" isWhole="true" value="3" size="300 40"/>
              <HorizontalLayout size="500 28" spacing="16" alignment="middleLeft">
                <Switch name="notices" isOn="true"/><Text value="スタミナの通知" size="180 28"/>
                <CheckBox name="agree"/><Text value="規約に同意する" size="180 28"/>
              </HorizontalLayout>
              <Shape style="well" size="470 48" with="ToggleGroup HorizontalLayout" name="tabs" padding="4" spacing="6">
                <Tab name="tabAll" text="すべて" isOn="true"/><Tab name="tabNew" text="新着"/>
                <Tab name="tabLocked" text="封印" interactable="false"/>
              </Shape>
              <HorizontalLayout size="536 56" spacing="12" name="buttons">
                <Facet name="btnCancel" look="secondary" text="戻る"/>
                <Facet name="btnOk" look="primary" text="決定" interactable="false"/>
              </HorizontalLayout>
            </VerticalLayout>
          </Shape>

          <Shape style="sheet" at="top right" offset="-32 -32" size="638 686">
            <ScrollList name="heroines" fill="24 24 16 24" padding="10">
              <Button each="1..20" name="row{each}" size="* 72" Shape.style="row">
                <Text value="ヒロイン {each}" style="heading" fill="20 0"/>
                <Text value="Lv.{each}" alignment="middleRight" fill="20 0"/>
              </Button>
            </ScrollList>
          </Shape>
        </Shape>
        """;

    [Fact]
    public async Task Every_control_answers_to_fingers_keys_and_wheel()
    {
        await using var player = await TestPlayer.Start(() =>
        {
            Snippet.Read(Page).Instantiate(Canvas.Create("screen").Node);
            var ring = new Scenode("ring", Canvas.Create("over").Node);
            ring.Add<Shape>().Style = "ring";
            ring.Add<SelectionRing>();
        });
        await player.Type("アオバ", "nameField");
        await player.Picture("controls/writing");
        await player.Tap("month");
        // The rows are addressed by a path under the drop-down's name, after the tap that opens
        // it.
        await player.Wheel("month/row-3", 1);
        await player.Wait(1);
        await player.Picture("controls/choosing");
        await player.Tap("month/row-6");
        await player.Tap("day");
        await player.Wait(0.5);
        await player.Picture("controls/few");
        await player.Tap("day/row-1");
        // The slider is 300 wide for 10 steps, about 30 a step, so 120 to the right makes 4 steps:
        // 3 becomes 7.
        await player.Drag("volume/handle", 120, 0);
        await player.Tap("notices");
        await player.Tap("agree");
        await player.Tap("tabNew");
        await player.Drag("heroines", 0, -300);
        await player.Wait(2);
        // The button starts out not interactable and is enabled before the key is pressed. No
        // assertion reads the selection; what the key did shows only in the last picture.
        Find<Button>("btnOk").Interactable = true;
        await player.Press(Key.Left);
        await player.Wait(0.5);
        await player.Picture("controls/done");
        // One tap turned notices off, hence the single False; agree and tabNew started off and are
        // now on.
        Assert.Equal("アオバ, 6, 7, False, True, True", string.Join(", ",
            Find<TextField>("nameField").Value, Find<DropDown>("month").Value, Find<Slider>("volume").Value,
            Find<Toggle>("notices").IsOn, Find<Toggle>("agree").IsOn, Find<Toggle>("tabNew").IsOn));
    }

    /// <summary>
    /// The exclamation marks only quiet the compiler: a misspelt name ends in a null reference
    /// exception.
    /// </summary>
    static T Find<T>(string name) where T : class => Scenes.FindNode(name)!.Get<T>()!;
}
