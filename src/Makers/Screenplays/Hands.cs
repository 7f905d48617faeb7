using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>What figures hold in their hands, and how it gets there.</summary>
sealed class Hands(Script script, NameResolver names, Gestures gestures, Movement movement)
{
    const string Nothing = "nothing";

    /// <summary>Metres between two who pass something, and between each hand and its middle.</summary>
    const float FurthestPass = 1.5f, HandBeside = 0.04f, HandBefore = 0.01f;

    /// <summary>
    /// How far below the eyes hands meet, as a share of a body's height; and the seconds in which they get there, and in which one takes it.
    /// </summary>
    const float BelowEyes = 0.2f, ReachSeconds = 0.55f, TakeSeconds = 0.4f;

    StageState State => script.State;

    /// <param name="word">The name of a thing, or "nothing".</param>
    public void Hold(string key, string word) =>
        Give(key, word == Nothing ? null : names.Things.Named(word, State[key]));

    /// <summary>Gives a figure her thing once more, as it is gone with her former model.</summary>
    public void HoldAgain(string key)
    {
        if (State.Find(key) is not { Held: { } thing } actor)
            return;
        script.Note(actor with { Held = null });
        Give(key, thing);
    }

    /// <summary>Gives a figure what a motion needs, unless she holds something that will do.</summary>
    /// <returns>The motion as she makes it with what she holds.</returns>
    public string? HoldFor(string key, string? motion)
    {
        if (motion is not null && WithThing(key, motion) == motion && names.Things.NeededFor(motion, State[key].Held) is { } thing)
            Give(key, thing);
        return WithThing(key, motion);
    }

    /// <summary>
    /// Puts a thing into a figure's hands in place of the former one. The next line has a new shot, which hides the
    /// change.
    /// </summary>
    public void Give(string key, string? thing)
    {
        var actor = State[key];
        if (actor.Held == thing)
            return;
        Take(actor);
        if (thing == HeldThings.Weapon)
            script.Add("EQUIP", "WEP", actor.Id, "");
        if (thing is not null)
            Attach(actor, thing);
        script.Note(actor with { Held = thing });
        script.EndShot();
        gestures.Adapt(key);
    }

    /// <summary>Removes what somebody holds who is about to go.</summary>
    public void Take(CastMember actor)
    {
        if (actor.Held is null)
            return;
        Remove(NameOf(actor, actor.Held));
        if (actor.Held == HeldThings.Weapon)
            script.Add("EQUIP", "WEP", actor.Id, 0);
    }

    public void Attach(CastMember holder, string thing)
    {
        SetUp(holder, thing);
        MoveInto(holder, thing, holder);
    }

    /// <summary>Shows how a thing goes from hand to hand: both reach for a point between them, where one takes what the other lets go.</summary>
    public void Pass(string giver, string word, string receiver)
    {
        var (owner, taker) = (State[giver], State[receiver]);
        var thing = ThingToPass(owner, word, taker);
        var (here, there) = (State.StandOf(giver).Mark, State.StandOf(receiver).Mark);
        var apart = Vector3.Distance(here, there);
        if (apart > FurthestPass)
            throw new FormatException(
                $"{giver} and {receiver} are {apart:0.0} m apart, and reach over {FurthestPass} m at most; have one walk nearer");

        var ahead = Vector3.Normalize(there - here);
        // A child has short arms.
        var middle = Vector3.Lerp(here, there, owner.Height / (owner.Height + taker.Height))
            + Vector3.UnitY * (HandHeight(owner) + HandHeight(taker)) / 2;
        // Each has it in her left hand, and they look at each other.
        var toOwn = Vector3.Cross(Vector3.UnitY, ahead) * -HandBeside - ahead * HandBefore;
        movement.TurnToReach(giver, there);
        movement.TurnToReach(receiver, here);
        Reach(owner, middle + toOwn, "", "own");
        Reach(taker, middle - toOwn, names.Things.TurnToTake(thing), "true");
        script.Wait(ReachSeconds);
        SetUp(taker, thing);
        MoveInto(taker, thing, owner);
        MoveInto(taker, thing, taker, Row.Frames(TakeSeconds));
        Remove(NameOf(owner, thing));
        script.Wait(TakeSeconds / 2);
        Remove(LeftHandOf(owner));
        script.Wait(TakeSeconds / 2);
        Remove(LeftHandOf(taker));
        script.Note(State[giver] with { Held = null });
        script.Note(State[receiver] with { Held = thing });

        static float HandHeight(CastMember actor) => actor.Eyes.Y - actor.Mark.Y - BelowEyes * actor.Height;

        static string LeftHandOf(CastMember actor) => $"{actor.Id}-left";

        void Reach(CastMember actor, Vector3 point, string angles, string exact) => script.Add(
            new Row("ATTACH_PREFAB", "POS", point, "", angles, "", exact) { ["name"] = LeftHandOf(actor), ["position"] = Vector3.Zero });
    }

    /// <summary>The thing of this name, if one has it and the other one's hands are free.</summary>
    string ThingToPass(CastMember owner, string word, CastMember taker)
    {
        var thing = names.Things.Named(word, owner);
        if (thing == HeldThings.Weapon)
            throw new FormatException("nobody parts with her weapon; hold a prop that looks like it");
        if (owner.Held != thing)
            throw new FormatException($"{owner.Key} doesn't hold \"{word}\"; write \"{owner.Key} holds {word}\" before");
        if (taker.Held is { } other)
            throw new FormatException(
                $"{taker.Key} has her hands full; write \"{taker.Key} holds {Nothing}\" before, instead of \"{other}\"");
        return thing;
    }

    /// <summary>
    /// The motion by which she looks at what she has, or offers it. What is in both hands she holds so that it can be read, and what lies
    /// on her palm or stands in her fist she holds out.
    /// </summary>
    string? WithThing(string key, string? motion) => (motion, names.Things.PoseOf(State[key].Held)) switch
    {
        ("hold", "holdSheet" or "holdOpen") => "readStanding",
        ("hold", "holdBoard") => "showBoard",
        ("offer" or "handOver", ("holdOnPalm" or "holdUpright") and var pose) => $"{pose}Out",
        _ => motion,
    };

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

    void Remove(string name) => script.Add(new Row("DEL_PREFAB") { ["name"] = name });

    /// <summary>Several people of a crowd are of one kind, and only their ids tell them apart.</summary>
    static string NameOf(CastMember holder, string thing) => $"{(holder.Model is null ? holder.Key : holder.Id)}-{thing}";
}
