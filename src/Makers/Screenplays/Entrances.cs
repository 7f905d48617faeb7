using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>Who comes onto the stage, and who leaves it.</summary>
sealed class Entrances(Script script, NameResolver names, Gazes gazes, Gestures gestures, Movement movement, Hands hands, Shots shots)
{
    StageState State => script.State;

    /// <summary>Puts somebody onto her mark, where she has been all along.</summary>
    /// <param name="thing">What the figure holds, if anything.</param>
    public void Cast(string key, string? thing = null)
    {
        if (key == LineOptions.Player)
        {
            script.State = State with { HasPlayer = true };
            return;
        }
        var actor = Admit(key);
        Put(actor, actor.Mark, actor.Facing);
        hands.Give(key, thing);
    }

    /// <summary>Has somebody walk to her mark.</summary>
    /// <param name="thing">What the figure holds, if anything.</param>
    public void Enter(string key, bool runs, string? thing = null)
    {
        var actor = Admit(key);
        var door = DoorOf(actor);
        Put(actor, door, CastLayout.Yaw(door, actor.Mark));
        hands.Give(key, thing);
        shots.ShowAll();
        var seconds = movement.Walk(actor, door, actor.Mark, actor.Facing, runs);
        gazes.Watch(key);
        script.Wait(seconds + Movement.SettleSeconds);
    }

    /// <summary>Has somebody walk off, unless her author has led her out of sight.</summary>
    public void Leave(string key, bool runs)
    {
        var actor = State[key];
        if (actor is { IsLed: true, Stand.Mark: var stand } && CastLayout.IsOutOfSight(stand))
        {
            Dismiss(key);
            script.EndShot();
            return;
        }
        var door = DoorOf(actor);
        shots.ShowAll();
        gazes.Watch(key);
        var seconds = movement.Walk(actor, actor.Mark, door, CastLayout.Yaw(actor.Mark, door), runs);
        script.Wait(seconds * 0.85f);
        // The next shot hides that the figure stops there.
        Dismiss(key);
        shots.ShowRest();
    }

    CastMember Admit(string key)
    {
        var actor = names.CastMember(key);
        if (State.Stage is null)
            throw new FormatException("a place must come first");
        if (State.Find(key) is not null)
            throw new FormatException($"{key} is here already");
        actor = actor with { Mark = State.Marks[key], Posture = gestures.PostureOf(actor, listens: true, mayChange: false) };
        script.State = State with { Cast = State.Cast.Add(actor) };
        return actor;
    }

    /// <summary>Takes somebody off the stage, with what she holds.</summary>
    void Dismiss(string key)
    {
        var actor = State[key];
        hands.Take(actor);
        script.Add("OUT", actor);
        script.State = State with { Cast = State.Cast.Remove(actor), Last = null };
    }

    /// <summary>Places a figure in her stance, whatever she did before.</summary>
    void Put(CastMember actor, Vector3 position, float yaw)
    {
        script.Add("MOVE_CHARA_A", actor.Id, 0, position, new Vector3(0, yaw, 0));
        gestures.Reset(actor);
    }

    /// <summary>Where somebody comes from and goes to, without walking into others or into furniture.</summary>
    Vector3 DoorOf(CastMember actor) => CastLayout.Exit(actor.Mark,
        [.. State.Cast.Where(other => other.Key != actor.Key).Select(other => other.Mark), .. State.Furniture]);
}
