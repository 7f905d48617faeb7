using System.Collections.Immutable;
using Nerith.Makers.Places;

namespace Nerith.Makers.Screenplays;

/// <summary>Opens the places of a script, and clears them again of all that has come onto them.</summary>
sealed class Scenery(
    Script script, NameResolver names, Light light, Room room, Gestures gestures, Hands hands, Crowd crowd, Camera camera, Shots shots)
{
    StageState State => script.State;

    /// <summary>Whether the script has changed a figure's clothes.</summary>
    public bool HasDressed { get; set; }

    /// <summary>Whether an outing continues on this stage, so that the script must not clear it.</summary>
    public bool HasHandedOver { get; private set; }

    /// <summary>Clears the stage and makes another place of it, in the dark.</summary>
    /// <param name="everybody">Who will appear here, from left to right.</param>
    public void Open(string stage, Spot spot, string time, IReadOnlyList<string> everybody)
    {
        Clear();
        script.Add(new Row("STAGE", spot.Name, "0,0,0", time) { ["name"] = stage });
        var marks = everybody.Zip(CastLayout.Marks(everybody.Count), KeyValuePair.Create);
        // Nobody is loaded while the player watches.
        foreach (var key in everybody.Except(State.Loaded))
            Load(names.CastMember(key));
        script.State = new()
        {
            Stage = stage, Furniture = [.. spot.InTheWay], Marks = marks.ToImmutableDictionary(), Lens = State.Lens,
            Loaded = State.Loaded.Union(everybody)
        };
    }

    /// <summary>
    /// Fades out and removes the stage and its figures, as another script may follow in the same scene.
    /// </summary>
    /// <param name="isOver">Whether the script is over, so that changed clothes need not be kept.</param>
    public void Clear(bool isOver = false)
    {
        shots.FadeOut();
        camera.PutGiftAway();
        light.Clear();
        foreach (var actor in State.Cast)
        {
            hands.Take(actor);
            script.Add(isOver && HasDressed ? "MEMOUT" : "OUT", actor);
        }
        crowd.SendAway();
        if (State.Stage is not null)
            script.Add(new Row("STAGEOUT") { ["name"] = State.Stage });
    }

    /// <summary>
    /// Ends the script for an outing, which continues with the heroine alone on the stage, and with the music.
    /// </summary>
    public void HandOver(string key)
    {
        var heroine = State[key];
        shots.FadeOut();
        foreach (var actor in State.Cast)
            hands.Take(actor);
        foreach (var actor in State.Cast.Where(actor => actor.Id != heroine.Id))
            script.Add("OUT", actor);
        crowd.SendAway();
        room.Turn(0);
        camera.Sharpen();
        light.ClearSky();
        script.Add("SET_BUC", "DATE");
        script.Add("MOVE_CHARA_A", heroine.Id, 0, "C1");
        gestures.Reset(heroine with { Rest = CastMember.Idle, Posture = null, Face = "Smile" });
        shots.Reveal();
        HasHandedOver = true;
    }

    void Load(CastMember actor)
    {
        if (actor.Model is null)
        {
            script.Add("MEMLOAD", actor);
            return;
        }
        script.Add("LOAD_NPC", actor, "", "", "", actor.Model);
        script.Add("OUT", actor);
    }
}
