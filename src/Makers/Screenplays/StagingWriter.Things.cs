using System.Numerics;

namespace Nerith.Makers.Screenplays;

// What figures hold in their hands.
sealed partial class StagingWriter
{
    const string Nothing = "nothing", Gift = "gift", GivingHand = "giving-hand";

    /// <summary>Metres between two who pass something, and between each hand and its middle.</summary>
    const float FurthestPass = 1.5f, HandBeside = 0.04f, HandBefore = 0.01f;

    /// <summary>Degrees beside her body to which she hands something without turning round.</summary>
    const float SideReach = 50;

    /// <summary>
    /// How far below the eyes hands meet, as a share of a body's height; and the seconds in which they get there, and in which one takes it.
    /// </summary>
    const float BelowEyes = 0.2f, ReachSeconds = 0.55f, TakeSeconds = 0.4f;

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
        SetLens(SoftLens);
        State = State with { Giver = key, Shot = new(ShotSize.Hands, [], abovePalm) };

        void Show(string name, string address, Vector3 position, Vector3 angles) =>
            script.Add(new Row("SET_PREFAB", address, "", angles) { ["name"] = name, ["position"] = position });
    }

    /// <summary>Shows how a thing goes from hand to hand: both reach for a point between them, where one takes what the other lets go.</summary>
    public void Pass(string giver, string word, string receiver)
    {
        var (owner, taker) = (State[giver], State[receiver]);
        var thing = names.Things.Named(word, owner);
        if (thing == HeldThings.Weapon)
            throw new FormatException("nobody parts with her weapon; hold a prop that looks like it");
        if (owner.Held != thing)
            throw new FormatException($"{giver} doesn't hold \"{word}\"; write \"{giver} holds {word}\" before");
        if (taker.Held is { } other)
            throw new FormatException($"{receiver} has her hands full; write \"{receiver} holds {Nothing}\" before, instead of \"{other}\"");
        var (here, there) = (StandOf(giver).Mark, StandOf(receiver).Mark);
        var apart = Vector3.Distance(here, there);
        if (apart > FurthestPass)
            throw new FormatException($"{giver} and {receiver} are {apart:0.0} m apart, and reach over {FurthestPass} m at most; have one walk nearer");

        var ahead = Vector3.Normalize(there - here);
        // A child has short arms.
        var middle = Vector3.Lerp(here, there, owner.Height / (owner.Height + taker.Height))
            + Vector3.UnitY * (HandHeight(owner) + HandHeight(taker)) / 2;
        // Each has it in her left hand, and they look at each other.
        var toOwn = Vector3.Cross(Vector3.UnitY, ahead) * -HandBeside - ahead * HandBefore;
        TurnToward(giver, there);
        TurnToward(receiver, here);
        Reach(owner, middle + toOwn, "", "own");
        Reach(taker, middle - toOwn, names.Things.TurnToTake(thing), "true");
        script.Wait(ReachSeconds);
        SetUp(taker, thing);
        MoveInto(taker, thing, owner);
        MoveInto(taker, thing, taker, Row.Frames(TakeSeconds));
        script.Add(new Row("DEL_PREFAB") { ["name"] = NameOf(owner, thing) });
        script.Wait(TakeSeconds / 2);
        Release(owner);
        script.Wait(TakeSeconds / 2);
        Release(taker);
        State = State.With(State[giver] with { Held = null });
        State = State.With(State[receiver] with { Held = thing });

        static float HandHeight(CastMember actor) => actor.Eyes.Y - actor.Mark.Y - BelowEyes * actor.Height;

        void Reach(CastMember actor, Vector3 point, string angles, string exact) =>
            script.Add(new Row("ATTACH_PREFAB", "POS", point, "", angles, "", exact) { ["name"] = $"{actor.Id}-left", ["position"] = Vector3.Zero });

        // The next cut turns them back.
        void TurnToward(string key, Vector3 other)
        {
            var yaw = CastLayout.Yaw(State[key].Mark, other);
            if (State[key].CanTurn && MathF.Abs(MathF.IEEERemainder(yaw - State[key].Facing, 360)) > SideReach)
                Turn(State[key], yaw * Openness);
        }

        void Release(CastMember actor) => script.Add(new Row("DEL_PREFAB") { ["name"] = $"{actor.Id}-left" });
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
        SetUp(holder, thing);
        MoveInto(holder, thing, holder);
    }

    void SetUp(CastMember holder, string thing) =>
        script.Add(new Row("SET_PREFAB", HeldThings.AddressOf(thing)) { ["name"] = NameOf(holder, thing) });

    /// <summary>Brings somebody's thing into a hand: her own, or that of whom she takes it from.</summary>
    void MoveInto(CastMember owner, string thing, CastMember hand, int frames = 0)
    {
        var row = new Row("ATTACH_PREFAB", "CHARA", hand.Id, "SK_L_Weapon", Vector3.Zero)
        {
            ["name"] = NameOf(owner, thing),
            ["position"] = Vector3.Zero,
        };
        if (frames > 0)
            row.Parameters = [.. row.Parameters, "", "", frames];
        script.Add(row);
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
