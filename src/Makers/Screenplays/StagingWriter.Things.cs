using System.Numerics;

namespace Nerith.Makers.Screenplays;

// What figures hold in their hands.
sealed partial class StagingWriter
{
    const string Nothing = "nothing", Gift = "gift", GivingHand = "giving-hand";

    /// <summary>Where a giver stands while only her hand is to be seen.</summary>
    static readonly Vector3 aside = new(30, 0, 0);

    /// <summary>Where the player's palm is that receives something, and from where one sees it.</summary>
    static readonly Vector3 palm = new(0, 1.2f, 2.2f), abovePalm = new(0, 1.335f, 2.785f);

    /// <param name="word">The name of a thing, or "nothing".</param>
    public void Hold(string key, string word) =>
        Give(key, word == Nothing ? null : names.Things.Named(word, State[key]));

    /// <summary>
    /// Shows how somebody lays a small thing into the player's palm. Both hands fill the picture until another shot, and at least for the
    /// next line.
    /// </summary>
    public void HandOver(string key, string thing)
    {
        var giver = State[key];
        var (between, turned) = names.Things.Given(names.Things.Named(thing, giver));
        Hold(key, Nothing);
        LeaveShot();
        // The place is seen behind both hands, and not her whose hand it is with two more.
        if (!giver.IsLed)
            script.Add("MOVE_CHARA_A", giver.Id, 0, aside, Vector3.Zero);
        Show(GivingHand, $"Assets/AssetBundle/Scenario/EventMacro/Prefab/Giving/{key}.prefab", palm, Vector3.Zero);
        Show(Gift, HeldThings.AddressOf(thing), palm + between, turned);
        TurnRoom(0);
        script.Add(new Row("MOVE_CAMERA_A", "", 0, abovePalm, new Vector3(9, 180, 0)) { ["fov"] = 30 });
        script.Add("DOF", Vector3.Distance(palm, abovePalm), 1.6f, LensLength);
        SetLens("affordable");
        State = State with { Giver = key, Shot = new(ShotSize.Hands, [], abovePalm) };

        void Show(string name, string address, Vector3 position, Vector3 angles) =>
            script.Add(new Row("SET_PREFAB", address, "", angles) { ["name"] = name, ["position"] = position });
    }

    void PutGiftAway()
    {
        if (!State.ShowsGift)
            return;
        script.Add(new Row("DEL_PREFAB") { ["name"] = Gift });
        script.Add(new Row("DEL_PREFAB") { ["name"] = GivingHand });
        if (State.Find(State.Giver) is { IsLed: false } giver)
            Return(giver.Key);
        State = State with { Giver = null };
    }

    /// <summary>The first line after something has been given keeps the picture of it.</summary>
    LineOptions OverGift(LineOptions options) =>
        State is { ShowsGift: true, Shot.Lines: 0 } && options is { Shot: null, On: null } ? options with { HoldsShot = true } : options;

    /// <summary>Gives a figure her thing once more, as it is gone with her former model.</summary>
    public void HoldAgain(string key)
    {
        if (State.Find(key) is not { Held: { } thing } actor)
            return;
        State = State.With(actor with { Held = null });
        Give(key, thing);
    }

    /// <summary>
    /// The motion by which she looks at what she has, or offers it. What is in both hands she holds so that it can be read, and what lies
    /// on her palm or stands in her fist she holds out.
    /// </summary>
    string? Holding(string key, string? motion) => (motion, names.Things.PoseOf(State[key].Held)) switch
    {
        ("hold", "holdSheet" or "holdOpen") => "readStanding",
        ("hold", "holdBoard") => "showBoard",
        ("offer" or "handOver", ("holdOnPalm" or "holdUpright") and var pose) => $"{pose}Out",
        _ => motion,
    };

    /// <summary>Gives a figure what a motion needs, unless she holds something that will do.</summary>
    void GiveFor(string key, string? motion)
    {
        if (motion is not null && Holding(key, motion) == motion && names.Things.NeededFor(motion, State[key].Held) is { } thing)
            Give(key, thing);
    }

    /// <summary>
    /// Puts a thing into a figure's hands in place of the former one. The next line has a new shot, which hides the
    /// change.
    /// </summary>
    void Give(string key, string? thing)
    {
        var actor = State[key];
        if (actor.Held == thing)
            return;
        Take(actor);
        if (thing == HeldThings.Weapon)
            script.Add("EQUIP", "WEP", actor.Id, "");
        if (thing is not null)
            Attach(actor, thing);
        State = State.With(actor with { Held = thing }) with { Shot = null };
        if (State[key] is { StandsFreely: true, HoldsPose: false })
            Stand(State[key], PostureOf(State[key], listens: false, mayChange: false), frames: State.IsDark ? 0 : BlendFrames);
    }

    void Attach(CastMember holder, string thing)
    {
        script.Add(new Row("SET_PREFAB", HeldThings.AddressOf(thing)) { ["name"] = NameOf(holder, thing) });
        script.Add(new Row("ATTACH_PREFAB", "CHARA", holder.Id, "SK_L_Weapon", Vector3.Zero)
        {
            ["name"] = NameOf(holder, thing),
            ["position"] = Vector3.Zero,
        });
    }

    void Take(CastMember actor)
    {
        if (actor.Held is null)
            return;
        script.Add(new Row("DEL_PREFAB") { ["name"] = NameOf(actor, actor.Held) });
        if (actor.Held == HeldThings.Weapon)
            script.Add("EQUIP", "WEP", actor.Id, 0);
    }

    /// <summary>Several people of a crowd are of one kind, and only their ids tell them apart.</summary>
    static string NameOf(CastMember holder, string thing) => $"{(holder.Model is null ? holder.Key : holder.Id)}-{thing}";
}
