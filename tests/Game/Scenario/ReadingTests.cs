using Nerith.ADV;
using Nerith.Robot;

namespace Nerith.Game.Tests;

public class ReadingTests
{
    [Fact]
    public async Task Look()
    {
        await using var player = await Story.Play("""
            SUBTITLE | 30 | Mincho | | その谷では、思い出は結晶になる。<CR>そして結晶は、いつか曇る。
            TELOP | 0,0 | white | 30 | 三日後――
            TALK name=案内役 | | | | ようこそ、$主人公$さん。
            TALK name=1 voice=Voice_01/laugh | | Smile | | ……覚えていますか。はじめて会った日も、こんな夕焼けでした。<CR>あの谷の向こうに何があるのか、あなたと一緒に確かめたいんです。
            SEL targets=6,7,8 | | | | 覚えているよ
            SEL | | | | なんのことだっけ
            ACT targets=8
            ACT targets=8
            END | SEL
            TALK name=3 | | Joy | | あああああああああああああああああああああああああああああああああああああああああいいいいいいいいいいいいいいいいいいいいいいいいいいいいいいいいいいいいいいいいいううううううううううううううううううううううううううううううううううううううううう
            DIALOG | Prefabs/UIparts/UI_SubWin_EventYesNo | | | 記録しますか？
            """);
        var cam = new Scenode("x").Add<Camera>(); cam.Background = Color.Parse("#B58A90"); cam.Clear = ClearMode.Color;
        using var sheet = new PictureGrid(8, 2, 889, 500);
        await player.WaitForLine(); sheet.Add(await player.Look());
        await player.ReadOn();
        await player.WaitForLine(); sheet.Add(await player.Look());
        await player.ReadOn();
        await player.WaitForLine(); sheet.Add(await player.Look());
        await player.ReadTo("覚えて");
        await player.TapInMenu("btnAuto");
        await player.Wait(.4);
        await player.Picture("scenario/talk");
        await player.TapInMenu("btnFast");
        await player.WaitFor(() => player.CanTap("choice0"), "");
        await player.Wait(1);
        sheet.Add(await player.Look());
        await player.TapInMenu("btnFast");
        await player.Choose("覚えて");
        await player.WaitForLine(); sheet.Add(await player.Look());
        await player.TapInMenu("btnLog");
        await player.Wait(1);
        sheet.Add(await player.Look());
        await player.Back();
        await player.TapInMenu("btnSkip");
        await player.Wait(1);
        sheet.Add(await player.Look());
        await player.Back();
        await player.Wait(1);
        await player.ReadOn();
        await player.Wait(1);
        sheet.Add(await player.Look());
        sheet.Save("scenario/windows");
        await player.ReadToEnd();
    }
}
