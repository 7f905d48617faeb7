/*
 * Holds one list of script keywords against three things that must agree with it: the table of
 * commands in the code, the column reference for authors, and the tour scripts. A new command
 * therefore needs an entry in the list, a function, a line in Commands.txt and a row in some tour,
 * or one of the tests fails.
 */
using Nerith.ADV;

namespace Nerith.Game.Tests;

public class CommandTableTests
{
    /// <summary>All keywords of scripts. Files on players' devices use them.</summary>
    static readonly string[] keywords = """
        ACT ADD_PARAM ADD_TALKER ADD_TESSEL_COLLIDER_PLANE ADD_TESSEL_COLLIDER_SPHERE ANIM_PREFAB ATTACH_EFF ATTACH_PREFAB
        BASE_COLOR BG BLOOM_ACTIVE BLUR CALL CAMERA_FAR CAMERA_NEAR CAMERA_SHAKE CHARA_MOTION CHARA_MOTION_A CHARA_MOTION_STOP
        CHARA_TIME_SCALE CHARA_TIME_SCALE_A CHARA_WALK CHARA_WALK_DETAIL CHROMATIC_ACTIVE COLORGRADING_ACTIVE COLORGRADING_TONE
        CONSTRAINT DEL_BG DEL_BLUR DEL_EFF DEL_PREFAB DEL_SKELETAL_STILL DEL_STILL DIALOG DOF DOF_ACTIVE DOF_TRACE ELSE ELSEIF
        END ENDIF EQUIP EVENT_PREFAB EXEC FI FI_A FO HDR IF JUMP LOADING LOADING_HIDE LOAD_NPC LOOK_AT MEMLOAD MEMOUT
        MOVE_CAMERA MOVE_CAMERA_A MOVE_CHARA MOVE_CHARA_A MOVE_PREFAB MOVE_PREFAB_A MOVIE NOP OUT PLAY POSTEFFECT_ACTIVE
        PREFAB_TIME_SCALE PREFAB_TIME_SCALE_A QUAKE RAND SCENARIO SCENE SEL SET_ACTIVE SET_BASE_ANIM SET_BG SET_BLINK SET_BONES
        SET_BUC SET_CONTRAST SET_DL SET_DL_A SET_EFF SET_EYELINE SET_EYE_COL SET_FACE SET_FOCUS SET_HEAD SET_NECK SET_ORIGIN_POS
        SET_PARAM SET_POS SET_PREFAB SET_SCALE SET_SHADOW SET_SKELETAL_STILL SET_SPINE SET_STILL SET_VOL SKELETAL_STILL
        SKIT_PREFAB STAGE STAGEOUT STAGE_ANIM STAGE_TIME STAY STILL STOP SUBTITLE TAG TALK TELOP TEXTMODE TEXTURE_PREFAB
        TIME_SCALE TIME_SCALE_A TURN_ABOUT WAIT WEATHER WEATHER_ACTIVE ZOOM_CAMERA
        """.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// Both sides are sorted and compared in full, so a missing, a surplus and a doubled keyword
    /// all fail.
    /// </summary>
    [Fact]
    public void Every_keyword_has_its_command_and_there_is_no_other() =>
        Assert.Equal(keywords.Order(), CommandTable.CommandFuncs.Keys.Order());

    [Fact]
    public void Authors_find_the_columns_of_each()
    {
        // Skips empty lines and those that start with #. A second word of (_A) makes one line
        // stand for two commands: a line beginning "FI (_A)" yields FI and FI_A.
        var table = File.ReadLines(Path.Combine(ContentFolder.Path, "Scenario", "Commands.txt"))
            .Where(static line => line.Length > 0 && line[0] != '#').Select(static line => line.Split(' '))
            .SelectMany(static words => words is [_, "(_A)", ..] ? [words[0], words[0] + "_A"] : new[] { words[0] });
        Assert.Equal(keywords.Order(), table.Order());
    }

    [Fact]
    public void The_tours_together_use_every_command()
    {
        // The named file only serves to find the folder in which the tours lie.
        var scripts = Path.GetDirectoryName(ContentFolder.FileAt("AssetBundle/Scenario/EventMacro/scenario90001.bytes"))!;
        var rows = new JsonCommandList();
        foreach (var tour in Directory.GetFiles(scripts, "scenario90???.bytes"))
            rows.Parse(File.ReadAllText(tour));
        // Looks in one direction only: keywords that no tour uses are reported, but a row with an
        // unknown command would go unnoticed here.
        var unused = keywords.Except(rows.Select(static row => new ScenarioRow(row).Command)).ToList();
        Assert.True(unused.Count == 0, $"No tour in content/Scenario/Tours uses {string.Join(", ", unused)}.");
    }
}
