using Nerith.UI;
using static Nerith.Game.Tests.Controls.Exhibit;

namespace Nerith.Game.Tests.Controls;

/// <summary>Pictures of every control in every state.</summary>
public sealed class ControlSheet
{
    const string Controls = """
        <Page title="コントロール" overline="CONTROLS">
          <part name="Group" needs="text">
            <Shape style="sheet" at="top left">
              <Text style="name" color="valeDeep" at="top left" offset="24 -14" size="300 24">{text}</Text>
              <VerticalLayout fill="24 48 24 16" spacing="12"><slot/></VerticalLayout>
            </Shape>
          </part>
          <part name="Line"><HorizontalLayout size="560 48" spacing="16" alignment="middleLeft"><slot/></HorizontalLayout></part>
          <part name="Bar" needs="text look share id">
            <Node size="270 24">
              <Text style="note" color="sub" fill="0">{text}</Text>
              <Gauge name="{id}" look="{look}" value="{share}" at="right" size="184 12"/>
            </Node>
          </part>

          <Group text="ボタンとタブ" offset="32 -148" size="627 300">
            <Line size="580 56" spacing="12">
              <TextButton size="136 52">決定</TextButton>
              <TextButton name="held" size="136 52">押す</TextButton>
              <TextButton size="136 52" look="secondary">戻る</TextButton>
              <TextButton size="136 52" interactable="false">決定</TextButton>
            </Line>
            <Tabs size="579 48">
              <Tab isOn="true">すべて</Tab><Tab name="pointed">デイリー</Tab><Tab>ウィークリー</Tab><Tab interactable="false">イベント</Tab>
            </Tabs>
            <Line>
              <Switch isOn="true"/><Switch/><Switch interactable="false"/><CheckBox isOn="true"/><CheckBox/><CheckBox interactable="false"/>
              <Slider size="110 40"/><Slider size="110 40" value=".6"/>
            </Line>
            <Line size="580 44">
              <Text name="cut" size="200 30"/>
              <Image each="Tab_Enable, Tab_Disable, TabVertical_Disable_FullRect" atlas="Atlases/Tabs" spriteName="{each}" size="110 48"/>
            </Line>
          </Group>
          <Group text="ゲージ" offset="32 -464" size="627 254">
            <GridLayout size="580 190" cellSize="274 36" spacing="30 0">
              <Bar id="hp" text="HP" look="gaugeHp" share=".84"/><Bar id="loss" text="ダメージ" look="gaugeLow" share=".6"/>
              <Bar id="enemy" text="敵の HP" look="gaugeEnemy" share=".7"/><Bar id="sp" text="SP" look="gaugeGold" share="1"/>
              <Bar id="exp" text="経験値" look="gaugeExperience" share=".45"/><Bar id="progress" text="進行" look="gaugeProgress" share=".3"/>
              <Bar id="none" text="0%" look="gaugeProgress" share="0"/><Bar id="little" text="1%" look="gaugeProgress" share=".01"/>
              <Bar id="some" text="5%" look="gaugeProgress" share=".05"/>
              <Node><Image with="GaugeImage" GaugeImage.offset=".6" color="vale" at="right" size="184 12"/></Node>
            </GridLayout>
          </Group>
          <Group text="ページ" offset="675 -148" size="627 364">
            <Line each="0..4"><PageInfo name="info{each}"/><PageIcon name="icon{each}"/></Line>
          </Group>
          <Group text="画像" offset="675 -528" size="627 190">
            <Line size="580 110">
              <GradationImageEx topColor="valeLight" bottomColor="valeDeep"/>
              <VertexColor color="goldLight" end="warn"/>
              <HexImage color="vale"/>
              <SkewImage color="up" skewValue=".25" size="90 100"/>
              <Image color="support" with="MaskImage" animation=".5"/>
            </Line>
          </Group>
        </Page>
        """;

    const string Lists = """
        <Page title="リスト" overline="LISTS">
          <Tabs at="top right" offset="-32 -84"><Tab isOn="true">すべて</Tab><Tab>新着</Tab><Tab>お気に入り</Tab></Tabs>
          <List name="rows" fill="20 136 560 96" columns="2">
            <Button name="row" size="100 72" Shape.style="row"><Text style="heading" fill="24 0"/></Button>
          </List>
          <Shape style="sheet" at="top right" offset="-32 -148" size="510 346">
            <List name="grid" fill="4 12 12 12" columns="0" spacing="12">
              <Shape style="frame3" size="80"><Text style="figure" size="80" alignment="middleCenter"/></Shape>
            </List>
          </Shape>
          <Shape style="sheet" at="top right" offset="-32 -510" size="510 144">
            <List name="nothing" fill="16" empty="プレゼントはありません"><Node/></List>
          </Shape>
          <PageInfo name="pages" at="bottom" offset="0 32"/>
        </Page>
        """;

    [Fact]
    public async Task Controls_in_every_state()
    {
        await using var player = await Session.Offline();
        Show(Controls);
        foreach (var (i, (page, pages)) in new[] { (1, 1), (1, 5), (3, 5), (5, 5), (128, 250) }.Index())
        {
            Find<PageInfo>($"info{i}").RefreshPageInfo(pages, page);
            Find<PageIcon>($"icon{i}").Setup(page, pages);
        }
        Find<TextEx>("cut").SetText("<color=vale>霧の谷</color>と約束の鐘、そして遠い日の歌");
        var loss = Find<AnimationSliderEx>("loss");
        loss.SetUpdateValue(0.6f, 0.25f, 0.1f, false, 0, false);
        loss.StartRetentionAnimation(10);
        Find<Button>("held").OnPointerDown(null!);
        Find<Toggle>("pointed").OnPointerEnter(null!);
        await player.Wait(0.5);
        await player.Picture("controls/states");
    }

    [Fact]
    public async Task Lists_of_rows_of_cells_and_of_nothing()
    {
        await using var player = await Session.Offline();
        Show(Lists);
        Find<CellList>("rows").Show<Button>(1000, static (row, i) =>
            (row.Node.Below<Text>()!.Value, row.LooksSelected, row.Interactable) = ($"クエスト {i + 1}", i == 6, i != 9));
        Find<CellList>("grid").Show<Scenode>(60, static (cell, i) => cell.Below<Text>()!.Value = $"{i + 1}");
        Find<CellList>("nothing").Show<Scenode>(0, static (_, _) => { });
        Find<PageInfo>("pages").RefreshPageInfo(12, 4);
        await player.Wheel("rows", 2.5f);
        await player.Wait(1);
        await player.Picture("controls/lists");
    }

    [Fact]
    public async Task Controls_made_of_pictures()
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        Show("""
            <Node fill="0">
              <part name="Face"><Image name="tabImage" atlasName="Tabs" fill="0"/></part>
              <BGTexture type="Chara" id="2" with="RawImage BackgroundEx" image="." ratio="1.7787"/>
              <Shape style="sheet" size="900 260">
                <HorizontalLayout fill="32" spacing="32" alignment="middleCenter">
                  <TabIcon each="1..2" name="tab{each}" size="120 64">
                    <Face/>
                    <Image each="frame, enable" name="{each}TriangleImage" with="FlashCanvasRenderer" color="gold" at="left" size="6 40"/>
                  </TabIcon>
                  <HorizonTabIcon size="120 48">
                    <Face/><Image name="enableTriangleImage" color="gold" at="bottom" size="40 4"/>
                  </HorizonTabIcon>
                  <RawImage with="MaskEx" rawImage="." size="180"
                            texture="Pictures/Heroines/1_Bust" maskTexture="Pictures/Heroines/2_Bust"/>
                  <Shape style="glass" size="160"><LoadingIcon size="100"/></Shape>
                </HorizontalLayout>
              </Shape>
            </Node>
            """);
        Find<TabIcon>("tab1").SetActive(true);
        Find<TabIcon>("tab2").SetActive(false);
        Scenes.FindFirst<HorizonTabIcon>()!.SetActive(true);
        await player.WaitFor(static () => Scenes.FindFirst<BGTexture>()!.Node.Get<RawImage>()!.Texture is not null, "the background");
        await player.WaitFor(static () => Scenes.FindFirst<LoadingIcon>()!.Node.Below<ParticleEffect>() is not null, "the loading effect");
        await player.Wait(0.7);
        await player.Picture("controls/pictures");
        Assert.All(Scenes.FindAll<ImageEx>().Where(image => image.Node.Name == "tabImage"), image => Assert.NotNull(image.Sprite));
    }
}
