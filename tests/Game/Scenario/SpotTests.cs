using Nerith.ADV;
using Nerith.Makers.Places;
using Nerith.Robot;

namespace Nerith.Game.Tests;

/// <summary>Every place where people talk, as build/pictures/scenario/spots shows it.</summary>
public class SpotTests
{
    [Fact]
    public async Task Smoke()
    {
        await using var player = await Story.Play("""
            SCENARIO | START | | 3D
            STAGE name=2 | main | 0,0,0 | Evening
            FI | ALL | 10
            TALK name=3 | | | | あ
            STAGE_TIME name=2 | Night
            TALK name=3 | | | | あ
            STAGEOUT name=2
            STAGE name=1 | main | 0,0,0 | Morning
            BLUR | white | 0
            TALK name=3 | | | | あ
            STAGEOUT name=1
            DEL_BLUR | white | 0
            SET_BUC | BG2D
            SET_BG | Assets/AssetBundle/UI/BG/Date_001.png
            TALK name=3 | | | | あ
            SET_STILL | Assets/AssetBundle/UI/Cards/169/169_F.png | 0,0,50
            STILL | ROTATE | 10 | 20
            SET_CONTRAST | 5 | 60
            TALK name=3 | | | | あ
            SCENARIO | END
            """);
        await player.ReadToEnd("scenario/smoke");
    }
}
