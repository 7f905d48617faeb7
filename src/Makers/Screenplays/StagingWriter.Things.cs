using System.Numerics;

namespace Nerith.Makers.Screenplays;

// What figures hold in their hands.
sealed partial class StagingWriter
{
    const string Nothing = "nothing";

    /// <param name="word">The name of a thing, or "nothing".</param>
    public void Hold(string key, string word) =>
        Give(key, word == Nothing ? null : names.Things.Named(word, State[key]));

    /// <summary>Gives a figure her thing once more, as it is gone with her former model.</summary>
    public void HoldAgain(string key)
    {
        if (State.Find(key) is not { Held: { } thing } actor)
            return;
        State = State.With(actor with { Held = null });
        Give(key, thing);
    }

    /// <summary>Gives a figure what a motion needs, unless she holds something that will do.</summary>
    void GiveFor(string key, string? motion)
    {
        if (motion is not null && names.Things.NeededFor(motion, State[key].Held) is { } thing)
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
        {
            script.Add(new Row("SET_PREFAB", HeldThings.AddressOf(thing)) { ["name"] = NameOf(actor, thing) });
            script.Add(new Row("ATTACH_PREFAB", "CHARA", actor.Id, "SK_L_Weapon", Vector3.Zero)
            {
                ["name"] = NameOf(actor, thing),
                ["position"] = Vector3.Zero,
            });
        }
        State = State.With(actor with { Held = thing }) with { Shot = null };
        if (State[key] is { StandsFreely: true, HoldsPose: false })
            Stand(State[key], PostureOf(State[key], listens: false, mayChange: false), frames: State.IsDark ? 0 : BlendFrames);
    }

    void Take(CastMember actor)
    {
        if (actor.Held is null)
            return;
        script.Add(new Row("DEL_PREFAB") { ["name"] = NameOf(actor, actor.Held) });
        if (actor.Held == HeldThings.Weapon)
            script.Add("EQUIP", "WEP", actor.Id, 0);
    }

    static string NameOf(CastMember holder, string thing) => $"{holder.Key}-{thing}";
}
