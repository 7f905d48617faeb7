using System.Globalization;
using System.Numerics;
using System.Text.Json.Nodes;
using Nerith.Formats;
using Nerith.Makers.Content;
using Nerith.Makers.MasterData;
using Nerith.Makers.Places;
using Nerith.Makers.Screenplays;
using Nerith.Makers.Tools;

namespace Nerith.Makers.Tests;

public sealed class ScreenplayTests
{
    static readonly Rules.MasterTables master = MasterSet.Load(Path.Combine(ContentFolder.Public, "masterdata"));

    static readonly NameResolver names = new(ContentFolder.Path, master, new Downloads(ContentFolder.Path, ContentFolder.Built),
        CommandShape.ReadAll(ContentFolder.Path).Values
            .Where(shape => shape.Keyword is "MOVE_CAMERA_A" or "MOVE_CHARA_A" or "SET_PREFAB" or "DEL_PREFAB" or "SET_BONES"
                or "MOVE_PREFAB_A" or "CHARA_WALK_DETAIL" or "ATTACH_PREFAB" or "TURN_ABOUT" or "LOOK_AT" or "LOAD_NPC" or "MEMOUT"
                or "STAGE_TIME")
            .Concat([
                new("POSE", "name:who face:face frames:int=30 _ text"), new("MANY", "ones:who..."), new("EQUIP", "kind who:who id"),
                new("CHARA_MOTION", "name:who motion face")
            ]).ToDictionary(shape => shape.Keyword),
        scenarios: [7]);

    [Theory]
    [InlineData("DANCE riese", 4, "no command \"DANCE\"")]
    [InlineData("rise: やあ", 4, "no speaker \"rise\"")]
    [InlineData("riese smil: やあ", 4, "\"smil\" is not a face, motion or shot")]
    [InlineData("riese to adele: やあ", 4, "adele is not here")]
    [InlineData("riese to you: やあ", 4, "the player is not here")]
    [InlineData("adele wave: やあ", 4, "only her voice is heard")]
    [InlineData("karin enters", 4, "karin is here already")]
    [InlineData("riese voice yodel: やあ", 4, "no manner \"yodel\"")]
    [InlineData("place moon", 4, "no stage \"moon\"")]
    [InlineData("place lake night pier", 4, "no spot of lake \"pier\"")]
    [InlineData("riese holds elephant", 4, "no thing to hold \"elephant\"")]
    [InlineData("riese holds bow", 4, "no thing to hold \"bow\"")]
    [InlineData("choose; option: あ; riese holds book; option: い; end", 8, "things in their hands")]
    [InlineData("riese gives letter", 4, "\"handOver\"")]
    [InlineData("riese passes letter to karin", 4, "doesn't hold \"letter\"")]
    [InlineData("riese holds letter; karin stands 3,0 0; riese passes letter to karin", 6, "m apart")]
    [InlineData("riese vanishes; TURN_ABOUT riese; riese turns to 90", 6, "only you know where riese is")]
    [InlineData("sound kazoo", 4, "\"kazoo\"")]
    [InlineData("music 5", 4, "\"5\"")]
    [InlineData("scene nowhere", 4, "is not a scene")]
    [InlineData("goto later; : あ", 4, "no label \"later\"")]
    [InlineData("call 8", 4, "no scenario \"8\"")]
    [InlineData("label a; label a", 5, "there already")]
    [InlineData("choose; option: あ; : い", 4, "\"choose\" is not closed")]
    [InlineData("choose; option: あ; if $a$ == 1; option: い; end", 7, "\"if\" of line 6 is not closed")]
    [InlineData("choose; option: あ; karin leaves; option: い; end", 8, "the same people")]
    [InlineData("if $a$ == 1; karin leaves; end", 6, "the same people")]
    [InlineData("if $a$ = 1; end", 4, "no choice \"=\"")]
    [InlineData("end", 4, "nothing open")]
    [InlineData(": あ|い|う|え", 4, "the window has 2")]
    [InlineData(": @@@@@", 4, "letters wide")]
    [InlineData("riese やあ", 4, "not a face")]
    [InlineData("POSE riese frames=soon", 4, "not a whole number")]
    [InlineData("POSE riese speed=2", 4, "POSE has no \"speed\"")]
    [InlineData("POSE riese smile 1 a b", 4, "no room for \"b\"")]
    [InlineData("JUMP a", 4, "write \"goto\"")]
    [InlineData("riese: あ; crowd 4", 5, "gathers in the dark")]
    [InlineData("crowd 2; farmer1 vanishes; florist1 stands 1,0 0", 6, "florist1 is not here; the crowd has florist0, farmer1")]
    [InlineData("riese: あ; after 1 farmer1 vanishes", 5, "no crowd")]
    [InlineData("riese rests sit; riese walk: はい", 5, "riese sits")]
    [InlineData("after 1 prop seat off", 4, "below the line of text")]
    [InlineData("riese: あ; prop seat off; after 1 prop seat off", 6, "below the line of text")]
    [InlineData("riese: あ; after 1 karin: い", 5, "without \"after\"")]
    public void A_fault_is_told_with_file_and_line(string lines, int number, string told)
    {
        var fault = Assert.Throws<InvalidDataException>(() => Make($"place lake; cast riese karin; {lines}")).Message;
        Assert.StartsWith($"test.play:{number}: ", fault);
        Assert.Contains(told, fault);
    }

    [Theory]
    [InlineData("POSE karin", "3", ",30,,")]
    [InlineData("POSE karin - 5: やあ", "3", ",5,,やあ")]
    [InlineData("POSE farmer1", "farmer1", ",30,,")]
    [InlineData("POSE text=a face=joy name=riese", "1", "Joy,30,,a")]
    [InlineData("MANY riese karin", null, "1,3,,")]
    public void A_command_is_written_out_by_the_shape_that_it_declares(string line, string? name, string parameters)
    {
        var row = Make(line)[1];
        Assert.Equal((name, parameters), ((string?)row["name"], string.Join(',', Parameters(row))));
    }

    [Theory]
    [InlineData("karin stands .4,-1 60", "MOVE_CHARA_A karin 0 .4,0,-1 0,60,0")]
    [InlineData("karin stands .4,1,-1 5,60,0", "MOVE_CHARA_A karin 0 .4,1,-1 5,60,0")]
    [InlineData("karin vanishes", "MOVE_CHARA_A karin 0 3000,0,0 0,0,0")]
    [InlineData("prop Bench as=seat at=0,0,1 turn=90 size=2",
        "SET_PREFAB seat Assets/AssetBundle/Scenario/EventMacro/Prefab/Bench.prefab position=0,0,1 angles=0,90,0 scale=2,2,2")]
    [InlineData("prop seat off", "DEL_PREFAB seat")]
    [InlineData("prop seat goes to 0,0,1 turn=90 for=2", "MOVE_PREFAB_A seat 0,0,1 0,90,0 120 SineInOut")]
    [InlineData("prop seat falls to 0,0,1", "MOVE_PREFAB_A seat 0,0,1 0,0,0 36 BounceOut")]
    [InlineData("prop seat goes to 0,0,1 over=.3 size=2", "MOVE_PREFAB_A seat 0,0,1 0,0,0 36 SineInOut .3 2,2,2")]
    [InlineData("prop Bench at=0,0,1 for=.5", "SET_PREFAB Bench Assets/AssetBundle/Scenario/EventMacro/Prefab/Bench.prefab position=0,0,1 frames=30")]
    [InlineData("prop seat off for=.5", "DEL_PREFAB seat 30")]
    [InlineData("prop Bench as=seat; prop Bench as=seat; prop SeatLog as=seat", "prop Bench as=seat; prop Bench as=seat; prop seat off; prop SeatLog as=seat")]
    [InlineData("karin reaches 0,1,.4", "ATTACH_PREFAB 3-left POS 0,1,.4 position=0,0,0 exact=own")]
    [InlineData("karin walks to 1,2 90", "CHARA_WALK_DETAIL karin 1,0,2 0,90,0 0.85 12,12")]
    [InlineData("camera 0,1,2 3,180 40", "MOVE_CAMERA_A - 0 0,1,2 3,180,0 fov=40")]
    [InlineData("camera 0,1,2 0,180 40 in=.5", "MOVE_CAMERA_A - 0 0,1,2 0,180,0 fov=40; MOVE_CAMERA_A - 900 0,1,1.5 0,180,0 fov=40")]
    [InlineData("camera 0,1,2 90,0 40 in=.5 for=2", "MOVE_CAMERA_A - 0 0,1,2 90,0,0 fov=40; MOVE_CAMERA_A - 120 0,0.5,2 90,0,0 fov=40")]
    [InlineData("camera 0,1,2 0,180 40 to 0,2,2 9,170 30", "MOVE_CAMERA_A - 0 0,1,2 0,180,0 fov=40; MOVE_CAMERA_A - 900 0,2,2 9,170,0 fov=30")]
    public void What_an_author_places_himself_is_the_same_as_written_out(string placed, string writtenOut) =>
        Assert.Equal(Rows(writtenOut), Rows(placed));

    /// <summary>The script does not go on before a line has been read, so all rows stand before it.</summary>
    [Fact]
    public void What_happens_while_a_line_is_read_stands_before_it_with_its_cue()
    {
        var rows = Make("place lake; cast riese; riese: あ; after .5 prop seat off; after 1 prop bed off; prop box off")
            .Where(row => Is(row, "DEL_PREFAB") || Is(row, "TALK")).Select(row => $"{row["name"]} {row["cue"]}".Trim());
        Assert.Equal(["seat 30", "bed 60", "1", "box"], rows);
    }

    [Theory]
    [InlineData("riese smile: あ", "")]
    [InlineData("riese smile: あ; after .5 riese angry; after 1 karin joy", "Anger")]
    public void A_mouth_comes_to_rest_in_the_last_face_of_a_line(string lines, string mouth) =>
        Assert.Equal(mouth, Parameters(Make($"place lake; cast riese karin; {lines}").Single(row => Is(row, "TALK")))[2]);

    static string[] Rows(string lines) =>
        [.. Make($"place lake; cast riese karin; {lines}").Select(row => $"{row["cmd"]} {row["name"]} {row["position"]} {row["fov"]} {row["param"]}")];

    [Theory]
    [InlineData("riese holds letter", "letter")]
    [InlineData("riese holds sword", "weapon")]
    [InlineData("riese holds letter; riese holds nothing", "")]
    [InlineData("riese holds letter; riese holds bowl; riese nod: はい", "bowl")]
    [InlineData("riese practise: 千！", "weapon")]
    [InlineData("riese rests read", "book")]
    [InlineData("riese holds letter; riese readStanding: 拝啓", "letter")]
    [InlineData("riese holds shipsLetter; riese readStanding: 拝啓", "shipsLetter")]
    [InlineData("riese holds treasureMap; riese rests read", "treasureMap")]
    [InlineData("riese holds bowl; riese readStanding: 拝啓", "book")]
    [InlineData("riese holds letter; riese handOver: どうぞ", "letter")]
    [InlineData("riese holds letter; riese drink: ふう", "teacup")]
    [InlineData("riese holds bird; riese gives bird", "")]
    [InlineData("riese holds letter; place terrace; cast riese", "")]
    [InlineData("riese holds letter; riese leaves", "")]
    [InlineData("riese holds letter; EQUIP COS riese 49", "letter")]
    public void What_is_held_or_needed_lies_in_her_hands_until_it_is_taken_away_or_the_place_changes(string lines, string things)
    {
        var held = new List<string>();
        foreach (var row in Make($"place lake; cast riese karin; {lines}; POSE riese").TakeWhile(row => !Is(row, "POSE")))
            if (Is(row, "ATTACH_PREFAB") && Parameters(row)[..2] is ["CHARA", "1"])
                held.Add((string)row["name"]!);
            else if (Is(row, "DEL_PREFAB"))
                Assert.True(held.Remove((string)row["name"]!));
            else if (Is(row, "EQUIP") && Parameters(row)[0] == "COS")
                held.Clear();
        Assert.Equal(things, string.Join(' ', held.Select(name => name.Split('-')[1])));
    }

    /// <summary>Both hands are free again, and another line finds the thing where it is now.</summary>
    [Theory]
    [InlineData("riese: あ; after .2 riese passes letter to karin; riese: い", "3")]
    [InlineData("riese passes letter to karin; karin passes letter to riese", "1")]
    [InlineData("riese passes letter to karin; karin leaves", "")]
    public void What_is_passed_ends_in_the_other_s_hand(string lines, string expected)
    {
        var holders = new Dictionary<string, string>();
        foreach (var row in Make($"place lake; cast riese karin; riese holds letter; {lines}; POSE riese").TakeWhile(row => !Is(row, "POSE"))
            .OrderBy(row => Is(row, "TALK") ? 1 : 0))
            if (Is(row, "ATTACH_PREFAB"))
                holders[(string)row["name"]!] = Parameters(row)[1];
            else if (Is(row, "DEL_PREFAB"))
                Assert.True(holders.Remove((string)row["name"]!));
        Assert.Equal(expected, string.Join(' ', holders.Values));
    }

    /// <summary>The frames in which she sits down: none behind a cut and in the dark, where nobody would see more than the end of it.</summary>
    [Theory]
    [InlineData("riese: あ; riese rests sit; riese: い", "0")]
    [InlineData("riese: あ; riese rests sit; camera 0,1,2 0,180 30; riese stay: い", "0")]
    [InlineData("riese: あ; fade; riese rests sit; riese: い", "0")]
    [InlineData("riese: あ; riese rests sit; wait 1; camera 0,1,2 0,180 30; riese stay: い", "26")]
    [InlineData("riese: あ; after 1 riese rests sit; riese: い", "26")]
    public void A_picture_begins_with_everybody_in_her_pose(string lines, string frames) =>
        Assert.Equal(frames, (string?)Make($"place lake; cast riese karin; {lines}")
            .Single(row => Is(row, "CHARA_MOTION_A") && (string?)row["name"] == "1" && Parameters(row)[0] == "sit")["anim"]);

    [Theory]
    [InlineData("riese touches 0,1,.4; camera 0,1,2 0,180 30; riese stay: い", "0")]
    [InlineData("riese: あ; after 1 riese touches 0,1,.4", null)]
    [InlineData("riese: あ; after 1 riese touches 0,1,.4; after 1 camera 0,1,2 0,180 30", "0")]
    [InlineData("riese: あ; after 1 camera 0,1,2 0,180 30; after 1.3 riese touches 0,1,.4", null)]
    public void A_picture_begins_with_hands_where_they_lie(string lines, string? frames) =>
        Assert.Equal(frames, (string?)Make($"place lake; cast riese karin; {lines}").Single(row => Is(row, "ATTACH_PREFAB"))["anim"]);

    /// <summary>How high hands meet: before the breast of both, also where they sit or one is small.</summary>
    [Theory]
    [InlineData("cast riese karin", 1, 1.25)]
    [InlineData("cast riese karin; riese rests sit; karin rests sit", 0.7, 0.9)]
    [InlineData("cast riese girl", 0.8, 1)]
    public void Who_passes_something_reaches_for_the_hand_of_the_other(string cast, float lowest, float highest)
    {
        var other = cast.Contains("girl") ? "girl" : "karin";
        var hands = Make($"place lake; {cast}; riese holds letter; riese passes letter to {other}")
            .Where(row => Is(row, "ATTACH_PREFAB") && Parameters(row)[0] == "POS").Select(row => Vector(Parameters(row)[1]).Y).ToList();
        Assert.Equal(2, hands.Count);
        Assert.All(hands, height => Assert.InRange(height, lowest, highest));
    }

    /// <summary>Where her body looks after all rows, also behind the cuts of a talk.</summary>
    [Theory]
    [InlineData("riese turns to 90", 90)]
    [InlineData("riese turns to karin", -90)]
    [InlineData("riese stands 0,0 170; riese turns to -170", -170)]
    [InlineData("riese walks to 0,0 30; riese turns to 90", 90)]
    [InlineData("prop Bench as=seat at=-.5,0,5; riese stands -.5,0 90; riese turns to seat", 0)]
    [InlineData("riese: あ; after 1 riese turns to 90; karin profile to riese: い; riese to karin: う", 90)]
    public void Who_turns_stays_so(string lines, float expected)
    {
        var facing = 0f;
        foreach (var row in Make($"place lake; cast riese karin; : あ; {lines}"))
            if (Is(row, "MOVE_CHARA_A") && Parameters(row)[0] == "1")
                facing = Vector(Parameters(row)[3]).Y;
            else if (Is(row, "CHARA_WALK_DETAIL"))
                facing = Vector(Parameters(row)[0]).Y;
            else if (Is(row, "TURN_ABOUT"))
            {
                Assert.InRange(Number(Parameters(row)[1]), -180, 180);
                facing += Number(Parameters(row)[1]);
            }
        Assert.InRange(MathF.IEEERemainder(facing - expected, 360), -12, 12);
    }

    /// <summary>The number of things that are set up as each line is spoken: a hand, and what it gives.</summary>
    [Theory]
    [InlineData("karin gives bird; karin: どうぞ; riese: まあ", "2 0")]
    [InlineData("karin gives bird; : 鳥だ; : 軽い; riese: まあ", "2 2 0")]
    [InlineData("karin gives bird; karin near: どうぞ", "0")]
    [InlineData("karin gives bird; karin: どうぞ; place terrace; : 朝", "2 0")]
    public void What_is_given_fills_the_picture_for_a_line_and_until_another_shot(string lines, string expected)
    {
        var (things, seen) = (0, new List<int>());
        foreach (var row in Make($"place lake; cast you riese karin; {lines}"))
            if (Is(row, "SET_PREFAB"))
                things++;
            else if (Is(row, "DEL_PREFAB"))
                things--;
            else if (Is(row, "TALK"))
                seen.Add(things);
        Assert.Equal(expected, string.Join(' ', seen));
        Assert.Equal(0, things);
    }

    [Theory]
    [InlineData("riese readStanding: 拝啓; riese: 以上です", "下 中央")]
    [InlineData("riese readStanding: 拝啓; karin: うん; : 静かだ", "下")]
    [InlineData("riese: 手紙です", "")]
    public void Who_reads_looks_at_the_page_until_she_speaks_for_herself(string lines, string directions) =>
        Assert.Equal(directions, string.Join(' ', Make($"place lake; cast you riese karin; riese holds letter; {lines}")
            .Where(row => Is(row, "SET_EYELINE")).Select(row => Parameters(row)[0])));

    [Theory]
    // Of two people, each has her own side, and the place is as it was where both are seen.
    [InlineData("cast you riese karin; riese near: はい; karin near: うん; shot group; riese near: はい", "+ - 0 +")]
    [InlineData("cast you riese karin; room stays; riese near: はい; karin near: うん", "")]
    [InlineData("cast you riese karin; camera .52,1.4,1.6 0,180 22; riese stay: はい; camera 0,1.4,3 0,180 40; riese stay: はい", "+ 0")]
    // Put up as a background, a door stays behind her.
    [InlineData("cast you riese karin; prop Bench as=door at=.5,0,-2; camera .52,1.4,1.6 0,180 22; riese stay: はい", "")]
    [InlineData("cast you riese karin; camera .52,1.4,1.6 0,180 22 room=-90; riese stay: はい", "-")]
    // What one answer puts there isn't there for the other.
    [InlineData("cast you riese karin; choose; option: あ; prop Bench as=door at=.5,0,-2; option: い; camera .52,1.4,1.6 0,180 22; riese stay: はい; end", "+")]
    // Who is alone with the player has another side after each view of the place.
    [InlineData("cast you riese; riese near: はい; shot wide; riese near: はい", "+ 0 -")]
    public void Who_is_alone_in_the_picture_has_a_side_of_the_place_behind_her(string lines, string sides) =>
        Assert.Equal(sides, string.Join(' ', from row in Make($"place lake; {lines}")
                                             where Is(row, "STAGE_ANIM")
                                             select Number(Parameters(row)[1]) switch { > 0 => "+", < 0 => "-", _ => "0" }));

    /// <summary>What changes in the air between the lines, each of which is a dash.</summary>
    [Theory]
    [InlineData("riese near: はい; karin sad near: うん; karin joy near: うん", "- STILL - MOVES -")]
    // In a picture that goes on, nothing is seen to vanish.
    [InlineData("riese near: はい; riese sad stay: はい; karin near: うん", "- - STILL -")]
    [InlineData("riese near: はい; after 1 riese cry; karin near: うん", "- STILL -")]
    [InlineData("music sorrow; riese near: はい; music calm; karin near: うん", "STILL - MOVES -")]
    // After either answer it is as the last one left it, or not.
    [InlineData("choose; option: あ; riese sad near: はい; option: い; riese sad near: はい; end; riese joy near: はい", "STILL - STILL - MOVES -")]
    [InlineData("air moves; riese sad near: はい", "MOVES -")]
    [InlineData("riese sad near: はい; place market; cast riese karin; riese near: はい", "STILL - -")]
    [InlineData("riese sad near: はい; STAGE_TIME lake Night; karin near: うん", "STILL - STILL -")]
    public void No_sparks_float_past_somebody_who_grieves(string lines, string changes) =>
        Assert.Equal(changes, string.Join(' ', from row in Make($"place lake; cast riese karin; {lines}")
                                               let what = Parameters(row)[0].Split('_')
                                               where Is(row, "TALK") || what[0] == "AIR"
                                               select Is(row, "TALK") ? "-" : what[1]));

    /// <summary>The camera stands before the mark of Riese, who is alone.</summary>
    [Theory]
    [InlineData("riese stay: はい", true)]
    [InlineData("riese stands 0,0 40; riese stay: はい", true)]
    [InlineData("riese stands 0,0 90; riese stay: はい", false)]
    [InlineData("riese stands 0,0 90; riese to you stay: はい", true)]
    [InlineData("riese stands 0,0 170; riese to you stay: はい", false)]
    [InlineData("riese lookAway stay: はい", false)]
    [InlineData("SET_BONES riese 0,40,0 0,0,0 0,0,0 0; riese to you stay: はい", false)]
    [InlineData("narrator stay: 朝だった; after 1 LOOK_AT riese CAMERA; camera 1,1.4,2 0,205 40; riese to you stay: はい", true)]
    [InlineData("riese near: はい", false)]
    [InlineData("narrator stay: 朝だった", false)]
    [InlineData("riese to you stay: はい; camera 1,1.4,2 0,205 40; narrator stay: 朝だった", true)]
    public void Who_speaks_to_the_player_looks_into_the_camera_that_is_placed_by_hand(string lines, bool looks)
    {
        var rows = Make($"place lake; cast you riese; camera 0,1.4,2 0,180 40; {lines}");
        var last = rows.FindLastIndex(row => Is(row, "MOVE_CAMERA_A") && Parameters(row)[1] == "0");
        Assert.Equal(looks, rows.Skip(last).Any(row => Is(row, "LOOK_AT") && Parameters(row)[0] == "CAMERA" && (string?)row["name"] == "1"));
    }

    [Fact]
    public void A_head_that_has_followed_a_placed_camera_comes_back_with_the_next_picture()
    {
        var rows = Make("place lake; cast you riese; camera 2,1.4,1 0,240 40; riese to you stay: はい; camera -2,1.4,-1 0,60 40; narrator stay: 朝だった");
        var look = rows.FindIndex(row => Is(row, "LOOK_AT"));
        Assert.InRange(rows.FindIndex(look, row => Is(row, "SET_BONES")), look, rows.FindLastIndex(row => Is(row, "TALK")));
    }

    [Theory]
    [InlineData("riese rests sit; riese rests delight; riese: はい", "idle sit")]
    [InlineData("riese rests sit; riese rests idle; riese rests delight", "idle sit idle delight")]
    public void Who_sits_keeps_a_gesture_without_getting_up(string lines, string stances) =>
        Assert.Equal(stances, string.Join(' ', Make($"place lake; cast you riese; {lines}")
            .Where(row => Is(row, "SET_BASE_ANIM")).Select(row => Parameters(row)[0] is "sit" or "delight" ? Parameters(row)[0] : "idle")));

    [Theory]
    [InlineData("choose; option: あ; place lake; cast karin; option: い; place lake; cast karin; end; place market; cast karin", 2)]
    [InlineData("choose; option: あ; place lake; cast riese; option: い; place lake; cast riese; end; place market; cast karin; place lake; cast karin", 1)]
    public void Whoever_appears_only_after_one_answer_is_loaded_there(string lines, int times) =>
        Assert.Equal(times, Make($"place market; cast riese; {lines}").Count(row => Is(row, "MEMLOAD") && (string?)row["name"] == names.CastMember("karin").Id));

    [Fact]
    public void A_thing_that_is_used_later_is_there_from_the_beginning()
    {
        var rows = Make("place lake; cast riese; riese: おはようございます。; riese practise: 千！");
        Assert.InRange(rows.FindIndex(row => Is(row, "ATTACH_PREFAB")), 0, rows.FindIndex(row => Is(row, "TALK")));
    }

    [Fact]
    public void A_long_line_breaks_after_a_sentence_rather_than_at_a_comma()
    {
        var first = "谷の朝は早い。";
        var second = "鐘が鳴るよりも前に、パン屋の窯には火が入り、猫たちは屋根から下りてくる。";
        Assert.Equal($"{first}\n{second}", Parameters(Make($": {first}{second}").Single(row => Is(row, "TALK")))[3]);
    }

    [Fact]
    public void A_scenario_of_the_world_without_a_screenplay_stops_the_build()
    {
        var written = master.Rows<Master.MasterData2.Types.MScenario>().Select(row => row.Id).ToHashSet();
        ScreenplayMaker.RequireAll(master, written);
        written.Remove(10000);
        Assert.EndsWith(": 10000",
            Assert.Throws<InvalidDataException>(() => ScreenplayMaker.RequireAll(master, written)).Message);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(5)]
    [InlineData(8)]
    public void Whoever_speaks_is_seen_above_the_window_and_no_shot_outstays_four_lines(int count)
    {
        var cast = "riese mireille karin adele sylvie fiona selene coralie".Words()[..count];
        var random = new Random(count);
        var lines = Enumerable.Range(0, 200)
            .Select(_ => $"{cast[random.Next(count)]} to {cast.Append("you").ElementAt(random.Next(count + 1))} sad: あ");
        var eyes = new Dictionary<string, Vector3>();
        var facing = new Dictionary<string, float>();
        var view = default(View);
        var held = 0;
        foreach (var row in Make($"place lake; cast you {string.Join(' ', cast)}; {string.Join("; ", lines)}"))
        {
            var values = Parameters(row);
            if (Is(row, "MOVE_CHARA_A"))
            {
                eyes[values[0]] = Vector(values[2]) + new Vector3(0, 1.48f, 0);
                facing[values[0]] = Vector(values[3]).Y;
            }
            else if (Is(row, "MOVE_CAMERA_A") && row["fov"] is { } fov)
                (view, held) = (new(Vector(values[2]), Vector(values[3]).X, Vector(values[3]).Y, Number((string)fov!)), 0);
            else if (Is(row, "TALK"))
            {
                Assert.InRange(++held, 1, 4);
                var seen = eyes.Where(one => view.Depth(one.Value) > 0 && view.Span(one.Value, 0.3f) is ( > -1, < 1))
                    .ToDictionary();
                Assert.NotEmpty(seen);
                // Of a listener over whose shoulder the camera looks, it sees no face.
                var faces = from one in eyes where MathF.Cos(float.DegreesToRadians(facing[one.Key] - view.Yaw)) < 0.5f select one.Value;
                if (count <= 5)
                    Assert.DoesNotContain(faces, one => view.Depth(one) > 0.3f
                        && view.Span(one, 0.3f) is ( < -1, > -1) or ( < 1, > 1));
                if (!seen.TryGetValue((string)row["name"]!, out var speaker))
                    continue;
                var above = view.Pitch + float.RadiansToDegrees(MathF.Atan((speaker.Y - view.Position.Y) / view.Depth(speaker)));
                Assert.InRange(above / (view.Fov / 2), -0.15f, 0.8f);
                var (left, right) = view.Span(speaker, 0.2f);
                Assert.DoesNotContain(seen.Values, other =>
                    view.Depth(other) < view.Depth(speaker) && view.Span(other, 0.3f) is var span && span.Left < right
                        && left < span.Right);
            }
        }
    }

    [Theory]
    [InlineData("calm", "ええ。窯に火が入る前から、ずっと待っていました。", true)]
    [InlineData("calm", "…………。", false)]
    [InlineData("calm", "……見つけた。", false)]
    [InlineData("cry", "ええ。窯に火が入る前から、ずっと待っていました。", false)]
    public void Gestures_that_nobody_has_written_spare_pauses_and_tears(string face, string words, bool areThere)
    {
        var talk = Make($"place lake; cast you riese; {string.Join("; ", Enumerable.Repeat($"riese {face} medium: {words}", 8))}")
            .Where(row => Is(row, "TALK"));
        Assert.Equal(areThere, talk.Any(row => Parameters(row)[0].Length > 0));
    }

    [Theory]
    [InlineData("karin cry: うん", "clutch droop hugSelf")]
    [InlineData("karin angry: うん", "akimbo clench")]
    [InlineData("karin cry to riese; riese: ええ", "clutch droop hugSelf")]
    [InlineData("karin holds bird; karin cry: うん", "relaxed")]
    [InlineData("karin rests heart; karin cry: うん", "heart")]
    public void Who_is_left_to_herself_stands_as_her_face_and_hands_allow(string lines, string postures) =>
        Assert.Contains(PosturesOf(Make($"place lake; cast riese karin; {lines}"), "3")[^1], postures.Split(' '));

    /// <summary>Where an author has placed her by hand, too. What she holds, and where she sits, goes first.</summary>
    [Theory]
    [InlineData("karin sad idle: うん", "clutch")]
    [InlineData("karin sad idle", "clutch")]
    [InlineData("CHARA_MOTION karin idle sad", "clutch")]
    [InlineData("karin calm idle: うん", "idle")]
    [InlineData("karin sad lean: うん", "lean")]
    [InlineData("karin holds bird; karin sad idle: うん", "idle")]
    [InlineData("karin rests sit; karin sad idle: うん", "idle")]
    public void Who_stands_idle_and_is_sad_shows_it_in_her_arms(string lines, string motion) =>
        Assert.Equal(motion, Parameters(Make($"place lake; cast riese karin; {lines}")
            .Last(row => (Is(row, "TALK") || Is(row, "CHARA_MOTION") || Is(row, "CHARA_MOTION_A")) && (string?)row["name"] == "3"))[0]);

    /// <summary>A face that stays has been seen, tears keep still, and what the author asks for goes first.</summary>
    [Theory]
    [InlineData("riese angry: それは、ちがいます", "resolve protest")]
    [InlineData("riese rests sit; riese angry: それは、ちがいます", "resolve protest")]
    [InlineData("riese angry offer: それは、ちがいます", "offer")]
    [InlineData("riese angry; riese: それは、ちがいます", "")]
    [InlineData("riese cry: それは、ちがいます", "")]
    public void A_feeling_that_comes_over_somebody_is_seen_in_her_body(string lines, string motions) =>
        Assert.Contains(Parameters(Make($"place lake; cast you riese; {lines}").Last(row => Is(row, "TALK")))[0], motions.Split(' '));

    [Fact]
    public void Nobody_keeps_one_posture_through_a_long_talk_but_in_a_pose_that_is_written_out()
    {
        var talk = string.Join("; ", Enumerable.Repeat("riese to karin: あ; karin to riese: い", 12));
        var rows = Make($"place lake; cast riese karin; {talk}");
        Assert.All(["1", "3"], who => Assert.InRange(PosturesOf(rows, who).Distinct().Count(), 3, 5));
        rows = Make($"place lake; cast riese karin; CHARA_MOTION karin weep; {talk.Replace("karin to riese: い", ": い")}");
        Assert.Single(PosturesOf(rows, "3"));
    }

    static List<string> PosturesOf(List<JsonNode> rows, string who) =>
        [.. rows.Where(row => Is(row, "SET_BASE_ANIM") && (string?)row["name"] == who).Select(row => Parameters(row)[0])];

    [Theory]
    [InlineData("karin enters; : あ", 1)]
    [InlineData("karin enters; karin stands 1,0 0; : あ", 1)]
    [InlineData("karin enters; : あ; : い; after .1 karin runs to 1,0 0", 2)]
    [InlineData("karin enters running; karin stands 4,0 0; : あ; after .1 karin runs to 1,0 0", 1)]
    [InlineData("karin enters; karin vanishes; : あ; after .1 karin stands 1,0 0", 0)]
    [InlineData("karin enters; karin stands 40,0 0; : あ", 0)]
    [InlineData("karin enters; : あ; karin leaves", 2)]
    [InlineData("cast karin; : あ; after .1 karin runs to -8,0 -90; karin leaves", 1)]
    [InlineData("cast karin; karin vanishes; : あ; karin leaves", 0)]
    public void Who_comes_or_goes_as_the_author_shows_it_does_so_once(string lines, int walks) =>
        Assert.Equal(walks, WaysOfKarin($"place lake; cast riese; {lines}").Count);

    [Theory]
    [InlineData("prop Bench as=seat; : あ; prop seat off; riese returns; fade", "TALK FO DEL_PREFAB MOVE_CHARA_A")]
    [InlineData("prop Bench as=seat; : あ; prop seat off; music off; place hall; : い", "TALK STOP FO DEL_PREFAB OUT STAGEOUT")]
    [InlineData("prop Bench as=seat; : あ; prop seat off; wait 1; fade", "TALK DEL_PREFAB WAIT FO")]
    [InlineData("prop Bench as=seat; : あ; prop seat off for=.4; fade", "TALK DEL_PREFAB FO")]
    public void A_picture_fades_out_with_everything_in_it(string lines, string commands) =>
        Assert.Equal(commands.Words(), Make($"place lake; cast riese; {lines}").Select(static row => (string)row["cmd"]!)
            .SkipWhile(static command => command != "TALK").Take(commands.Words().Length));

    [Theory]
    [InlineData("karin stands 2.5,0 0", 1.5, 3.5)]
    [InlineData("karin stands -2.5,0 0", -3.5, -1.5)]
    [InlineData("karin stands 2.5,0 0; karin returns", -1, 1)]
    public void A_shot_looks_for_somebody_where_her_author_has_placed_her(string placed, float from, float to)
    {
        var cut = Make($"place lake; cast karin; {placed}; karin near: あ").Last(IsCut);
        Assert.InRange(Vector(Parameters(cut)[2]).X, from, to);
    }

    [Theory]
    [InlineData("LOAD_NPC boy 0,0,0 idle - - NPCs/NPC_13/NPC_13; : あ", "MEMOUT", 1)]
    [InlineData("LOAD_NPC boy 0,0,0 idle - - NPCs/NPC_13/NPC_13; MEMOUT boy; : あ", "MEMOUT", 1)]
    [InlineData("LOAD_NPC boy 0,0,0 idle - - NPCs/NPC_13/NPC_13; MEMOUT boy; LOAD_NPC boy 0,0,0 idle - - NPCs/NPC_13/NPC_13", "MEMOUT", 2)]
    [InlineData("prop Bench as=boy; : あ", "DEL_PREFAB", 1)]
    [InlineData("prop Bench as=boy; : あ; prop boy off", "DEL_PREFAB", 1)]
    public void Whoever_and_whatever_is_brought_goes_with_the_story(string rows, string command, int times)
    {
        var story = Make($"place lake; cast riese; {rows}").Where(static row => (string?)row["name"] == "boy").ToList();
        Assert.Equal(times, story.Count(row => Is(row, command)));
        Assert.True(Is(story[^1], command));
    }

    /// <summary>Where she walks to, each time.</summary>
    static List<Vector3> WaysOfKarin(string lines) => [.. Make(lines)
        .Where(static row => (Is(row, "CHARA_WALK") || Is(row, "CHARA_WALK_DETAIL")) && (string?)row["name"] == "3")
        .Select(static row => Vector((string)row["position"]!))];

    /// <summary>On the terrace a tea table and its chairs stand beside those who talk.</summary>
    [Theory]
    [InlineData("cast riese; karin enters")]
    [InlineData("cast you riese mireille; karin enters")]
    [InlineData("karin enters; cast riese mireille")]
    [InlineData("cast riese; adele enters; cast mireille; karin enters running")]
    public void Nobody_leaves_through_the_furniture(string people)
    {
        var ways = WaysOfKarin($"place terrace; {people}; karin leaves");
        var (from, to) = (ways[^2], ways[^1]);
        Assert.All(Spot.ReadAll(ContentFolder.Path).Single(static spot => spot is { Stage: "terrace", Name: "main" }).InTheWay, thing =>
            Assert.All(Enumerable.Range(0, 21), step => Assert.InRange(Vector3.Distance(thing, Vector3.Lerp(from, to, step / 20f)), 0.6f, 20)));
    }

    [Fact]
    public void A_crowd_is_made_of_others_than_the_cast_and_leaves_with_the_place()
    {
        var rows = Make("place lake; crowd 7 sit gloomy; cast you florist; florist: あ; place hall; cast you; : あ");
        var crowd = rows.Where(row => Is(row, "LOAD_NPC") && row["position"] is not null).ToList();
        Assert.Equal(7, crowd.Count);
        Assert.DoesNotContain(crowd, row => Parameters(row)[3].Contains(names.CastMember("florist").Model!));
        var left = rows.TakeWhile(row => !Is(row, "STAGEOUT")).Where(row => Is(row, "MEMOUT"));
        Assert.Equal(crowd.Select(row => (string?)row["name"]), left.Select(row => (string?)row["name"]));
    }

    [Theory]
    [InlineData("place market; crowd 12; cast you riese")]
    [InlineData("place market; crowd 12 watch; cast you farmer carter florist")]
    [InlineData("place lake; crowd 9 sit; cast you elder")]
    [InlineData("place lake; crowd 12 cheer; cast you weaver")]
    public void In_a_crowd_nobody_is_seen_twice_and_no_neighbours_stand_alike(string place)
    {
        var crowd = Make($"{place}; : あ").Where(row => Is(row, "LOAD_NPC") && row["position"] is not null).Select(Parameters).ToList();
        Assert.Distinct(crowd.Select(row => row[3]));
        Assert.All(crowd.Zip(crowd.Skip(1)), pair => Assert.NotEqual(pair.First[0], pair.Second[0]));
    }

    [Fact]
    public void Somebody_of_a_crowd_looks_the_same_in_all_places_of_a_story()
    {
        var rows = Make("place lake; crowd 9; cast you elder; : あ; place hall; crowd 9; cast you vendor; : い; place market; crowd 12; cast you; : う");
        var looks = rows.Where(row => Is(row, "LOAD_NPC") && row["position"] is not null)
            .Select(row => ((string?)row["name"], Parameters(row)[3])).Distinct().ToList();
        Assert.Distinct(looks.Select(look => look.Item1));
    }

    [Theory]
    [InlineData("place market; crowd 6", true)]
    [InlineData("place market; crowd 6 watch", false)]
    [InlineData("place market; crowd 6 gloomy", false)]
    [InlineData("place lake; crowd 6", false)]
    public void A_market_minds_its_own_business_until_something_happens(string place, bool isBusy)
    {
        var rows = Make($"{place}; cast you riese; riese: あ; crowd watches; riese: い").ToList();
        var crowd = rows.Where(row => Is(row, "LOAD_NPC") && row["position"] is not null).Select(row => (string?)row["name"]).ToHashSet();
        var first = rows.FindIndex(row => Is(row, "TALK"));
        Assert.Equal(isBusy, !rows.Take(first).Any(row => Is(row, "SET_BONES") && crowd.Contains((string?)row["name"])));
        Assert.Equal(isBusy, rows.Take(first).Any(row => Is(row, "CHARA_WALK_DETAIL")));
        Assert.Contains(rows.Skip(first), row => Is(row, "SET_BONES") && crowd.Contains((string?)row["name"]));
    }

    [Theory]
    [InlineData("riese: い", true)]
    [InlineData(": い", true)]
    [InlineData("riese cry: い", false)]    // they hush for grief
    [InlineData("farmer1 stands 2,-3 0; riese: い", false)]    // and their author knows better
    [InlineData("choose; option: う; option: え; farmer1 stands 2,-3 0; end; riese: い", false)]
    public void Two_in_a_market_go_on_with_their_talk_as_a_line_begins(string then, bool chats)
    {
        var rows = Make($"place market; crowd 5; cast you riese; riese: あ; {then}").ToList();
        var first = rows.FindIndex(row => Is(row, "TALK"));
        var talkers = rows.Skip(first).Where(row => Is(row, "CHARA_MOTION_A")).Select(row => (string?)row["name"]);
        Assert.Equal(chats ? ["farmer1", "florist0"] : [], talkers.Intersect(["florist0", "farmer1"]).Order());
    }

    [Fact]
    public void The_light_of_a_memory_ends_with_the_place()
    {
        var rows = Make("place lake; light memory; cast riese; riese: あ; place hall; cast riese; riese: い").ToList();
        var isLit = rows.FindIndex(row => Is(row, "SET_PREFAB"));
        Assert.InRange(rows.FindIndex(row => Is(row, "DEL_PREFAB") && (string?)row["name"] == (string?)rows[isLit]["name"]),
            isLit, rows.FindIndex(row => Is(row, "STAGEOUT")));
    }

    [Theory]
    [InlineData("carter: あ", "carter")]
    [InlineData("carter as 古道具屋: あ", "grandfather")]
    [InlineData("carter as 隣の人: あ; carter smile as 飛脚 to you: い; carter as 古道具屋: う", "postman")]
    public void An_extra_looks_like_the_trade_under_whose_name_he_speaks(string talk, string looks)
    {
        var rows = Make($"place lake; cast you carter; {talk}");
        Assert.Equal(names.CastMember(looks).Model, Parameters(Assert.Single(rows, row => Is(row, "LOAD_NPC")))[3]);
    }

    [Fact]
    public void Who_has_stayed_behind_in_another_place_is_only_heard()
    {
        var talk = Make("place lake; cast you riese; riese: あ; place hall; cast you karin; riese: い; karin: う").Where(row => Is(row, "TALK"));
        Assert.Equal([null, "only", null], talk.Select(row => (string?)row["heard"]));
    }

    [Fact]
    public void Whoever_was_led_elsewhere_returns_to_her_mark()
    {
        var moves = Make("place lake; cast riese karin; : あ; POSE riese; riese returns").Where(row => Is(row, "MOVE_CHARA_A"))
            .Select(Parameters).Where(row => row[0] == "1").ToList();
        Assert.Equal(2, moves.Count);
        Assert.Equal(moves[0], moves[1]);
    }

    [Theory]
    [InlineData(": あ")]
    [InlineData("riese: あ")]
    public void The_camera_comes_nearer_when_the_player_answers_the_first_view_of_a_place(string first)
    {
        var shots = Make($"place lake; cast you riese karin; {first}; you: い").Where(IsCut)
            .Select(row => Number((string)row["fov"]!)).ToList();
        Assert.Equal(2, shots.Count);
        Assert.True(shots[1] < shots[0], "the answer is given in the view of the whole place");
    }

    [Theory]
    [InlineData("riese to karin: あ; karin: い; riese: う; karin: え", "new new new new")]
    [InlineData("riese: あ; you: い; you: う; : え; riese: お", "new new new new new")]
    [InlineData("riese: あ; you stay: い; you: う", "new same new")]
    [InlineData("riese to karin: あ; riese: い; riese: う; riese: え", "new new same new")]
    public void A_picture_lasts_for_one_line_unless_its_speaker_goes_on_or_it_is_held(string lines, string expected)
    {
        var pictures = new List<string>();
        var (camera, last) = ("", "");
        foreach (var row in Make($"place lake; cast you riese karin; {lines}"))
            if (IsCut(row))
                camera = $"{row["fov"]} {Parameters(row)[2]}";
            else if (Is(row, "TALK"))
            {
                pictures.Add(camera == last ? "same" : "new");
                last = camera;
            }
        Assert.Equal(expected.Words(), pictures);
    }

    [Fact]
    public void A_shot_that_is_named_stays_the_same_whatever_is_seen_between()
    {
        var cameras = new[] { "", "stay" }.Select(held => Make(
                $"place lake; cast you riese karin; riese to karin: あ; karin: い; you {held}: う; you {held}: え; riese near to you: お")
            .Last(IsCut).ToJsonString().Split("row")[0]);
        Assert.Single(cameras.Distinct());
    }

    [Fact]
    public void A_crowd_is_shown_before_anybody_else_has_come() =>
        Assert.Contains(Make("place market; crowd 6; shot group; : あ"), IsCut);

    [Fact]
    public void A_shot_without_a_place_is_told_with_its_line() =>
        Assert.StartsWith("test.play:2: ", Assert.Throws<InvalidDataException>(() => Make("shot wide")).Message);

    /// <summary>Somebody who is struck without a word is seen while the next line is spoken.</summary>
    [Theory]
    [InlineData("riese to you: あ; karin to you: い; riese cry to you: う")]
    [InlineData("riese to you: あ; riese: い; riese moved: う")]
    [InlineData("riese to you: あ; karin to you: い; riese afraid; karin: う")]
    public void A_strong_feeling_is_seen_from_nearer_than_the_lines_before_it(string lines)
    {
        var heights = new List<float>();
        var eyes = new Dictionary<string, Vector3>();
        var view = default(View);
        foreach (var row in Make($"place lake; cast you riese karin; {lines}"))
            if (Is(row, "MOVE_CHARA_A"))
                eyes[Parameters(row)[0]] = Vector(Parameters(row)[2]) + new Vector3(0, 1.48f, 0);
            else if (IsCut(row))
                view = new(Vector(Parameters(row)[2]), Vector(Parameters(row)[3]).X, Vector(Parameters(row)[3]).Y, Number((string)row["fov"]!));
            else if (Is(row, "TALK"))
                heights.Add(eyes.Values.Where(IsSeen).Max(one => view.Depth(one) * float.TanPi(view.Fov / 360)));
        Assert.True(heights[^1] < 0.9f * heights[..^1].Min(), string.Join(' ', heights));
        Assert.True(IsSeen(eyes["1"]), "she is not in the picture");

        bool IsSeen(Vector3 one) => view.Span(one, 0.3f) is ( > -1, < 1);
    }

    [Theory]
    [InlineData("hush", "MouseSH")]
    [InlineData("wink hush", "CloseArchL")]
    [InlineData("hush worry", "Trouble")]
    public void Whoever_hushes_lays_a_finger_on_her_lips_with_any_face(string said, string face) =>
        Assert.Equal(["hush", face], Parameters(Make($"place lake; cast you riese; riese {said}: しずかに").Last(row => Is(row, "TALK")))[..2]);

    [Theory]
    [InlineData("light memory")]
    [InlineData("light shadows")]
    [InlineData("light shadows; light grey")]
    [InlineData("light grey; light plain")]
    public void The_light_of_a_place_ends_with_it(string lines)
    {
        var tones = new Dictionary<string, string>();
        foreach (var row in Make($"place lake; cast riese; {lines}; riese: あ; place hall; : い").TakeWhile(row => !Is(row, "STAGEOUT")))
            if (Is(row, "COLORGRADING_TONE"))
                tones[$"{row["name"]}"] = Parameters(row)[0];
        Assert.NotEmpty(tones);
        Assert.All(tones.Values, tone => Assert.Equal("white", tone));
    }

    [Fact]
    public void Whoever_turns_away_keeps_her_back_to_the_others_through_all_cuts()
    {
        var rows = Make($"place lake; cast riese karin; riese turns away; {string.Join("; ", Enumerable.Repeat("karin to riese: あ; riese to karin: い", 6))}; "
            + "riese turns back; riese: う");
        Assert.DoesNotContain(rows.SkipWhile(row => !Is(row, "TALK")), row => Is(row, "MOVE_CHARA_A") && Parameters(row)[0] == "1");
        Assert.Single(rows, row => Is(row, "TURN_ABOUT"));
    }

    /// <summary>Lines are parted by semicolons, and the first is the file's second.</summary>
    static List<JsonNode> Make(string lines)
    {
        var file = $"scenario 1; {lines}".Split("; ")
            .Select((line, index) => new TextLine("test.play", index + 1, 0, line.Words()));
        return [.. JsonNode.Parse(Screenplay.ToJson([.. file], names))!.AsArray().OfType<JsonNode>()];
    }

    static bool Is(JsonNode row, string command) => (string?)row["cmd"] == command;

    static bool IsCut(JsonNode row) => Is(row, "MOVE_CAMERA_A") && Parameters(row)[1] == "0";

    static string[] Parameters(JsonNode row) => [.. row["param"]![0]!.AsArray().Select(value => (string)value!)];

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    static Vector3 Vector(string text) => new([.. text.Split(',').Select(Number)]);
}
