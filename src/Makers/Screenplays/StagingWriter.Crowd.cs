using System.Numerics;

namespace Nerith.Makers.Screenplays;

// The people of the valley behind a cast: a market goes about its business, and whoever comes to see something looks at it.
sealed partial class StagingWriter
{
    /// <summary>What those who talk with each other do, and with which faces.</summary>
    static readonly string[] talking = "welcome elbow folded hip relaxed listen akimbo behind".Words(),
        chattingFaces = "smile joy calm smile curious content smile calm".Words();

    /// <summary>How people of a crowd wait, side by side.</summary>
    static readonly string[] patientCrowd = "relaxed elbow behind hip attentive folded idle akimbo listen wrist".Words(),
        sorrowfulCrowd = "lookDown heart relaxed wrist pray attentive".Words(),
        gladCrowd = "cheer clap heart cheer welcome clap".Words();

    /// <summary>
    /// Puts people of the valley behind the cast, where they stay until the place changes. No two neighbours are alike, of
    /// one size, in one pose or in step.
    /// </summary>
    /// <param name="watches">Whether they look at the cast, also where they would have something to do.</param>
    /// <param name="options">The face that all of them have, and the motion, unless each waits in her own way.</param>
    public void Gather(int people, bool watches, LineOptions options)
    {
        if (!State.IsDark)
            throw new FormatException("a crowd gathers in the dark; write it below \"place\" or \"fade\"");
        var isBusy = State.Stage == names.Resolve("stage", "market") && !watches && options is { Motion: null, Face: null };
        var poses = options.Motion switch
        {
            null => isBusy ? talking : low.Contains(options.Face) ? sorrowfulCrowd : patientCrowd,
            "cheer" => gladCrowd,
            _ => [options.Motion]
        };
        // Nobody stands behind herself, or behind somebody who looks like her.
        var looks = State.Marks.Keys.Select(key => names.CastMember(key).Model).ToHashSet();
        var models = names.Townsfolk.Where(actor => !State.Marks.ContainsKey(actor.Key) && !looks.Contains(actor.Model)).ToList();
        for (var index = 0; index < people; index++)
        {
            var motion = poses[index % poses.Length];
            var place = isBusy ? CrowdLayout.Busy(index, people) : CrowdLayout.Watching(index, people);
            // There are no chairs: whoever sits does so on the ground.
            var mark = place.Mark with { Y = motion.StartsWith("sit") ? -SeatHeight : 0 };
            // The game keeps the model of a name for all places of a story.
            var model = models[index % models.Count];
            if (index >= models.Count && names.Doubles.TryGetValue(model.Key, out var other) && !looks.Contains(other.Model))
                model = model with { Model = other.Model, Height = other.Height };
            var face = options.Face ?? (isBusy ? names.Faces[chattingFaces[index % chattingFaces.Length]] : null);
            var thing = isBusy ? place.Thing : null;
            if (thing is not null)
                motion = names.Things.PoseOf(thing)!;
            var person = model with
            {
                Id = $"{model.Key}{State.Crowd.Count}", Mark = mark, Turned = place.Facing, Rest = motion, IsBusy = isBusy, Goal = place.Goal
            };
            Add("LOAD_NPC", person, motion, face ?? "", "", model.Model!)["position"] = mark;
            script.Add("MOVE_CHARA_A", person.Id, 0, mark, new Vector3(0, place.Facing, 0));
            Add("SET_BASE_ANIM", person, motion);
            Add("CHARA_MOTION_A", person, motion, face ?? "")["anim"] = 0;
            Add("SET_SCALE", person, "CHARA", "", new Vector3(0.95f + index * 7 % 5 * 0.025f));
            Add("CHARA_TIME_SCALE_A", person, 0.82f + index * 5 % 7 * 0.06f);
            if (thing is not null)
                Attach(person, thing);
            State = State with { Crowd = State.Crowd.Add(person with { Held = thing }) };
        }
    }

    /// <summary>Something happens: whoever was busy turns to the cast, one after the other.</summary>
    public void CallCrowd(LineOptions options)
    {
        foreach (var (index, person) in State.Crowd.Index())
        {
            var watching = person with { IsBusy = false, Goal = null, Gaze = 0, Turned = CrowdLayout.ToCast(person.Mark, index) };
            var frames = State.IsDark ? 0 : 26 + index * 17 % 30;
            script.Add("MOVE_CHARA_A", person.Id, frames, person.Mark, new Vector3(0, watching.Facing, 0));
            var motion = options.Motion ?? (person.Held is null ? patientCrowd[index % patientCrowd.Length] : person.Rest);
            Add("SET_BASE_ANIM", person, motion);
            Add("CHARA_MOTION_A", person, motion, options.Face ?? "Default", "", index * 11 % 24);
            State = State.With(watching with { Rest = motion });
        }
    }

    /// <summary>Who is on her way sets out when the picture is seen.</summary>
    void SetOut()
    {
        foreach (var person in State.Crowd.Where(person => person.Goal is not null))
        {
            var goal = person.Goal!.Value;
            Walk(person, person.Mark, goal, CastLayout.Yaw(person.Mark, goal), runs: false);
            State = State.With(person with { Mark = goal, Goal = null });
        }
    }

    /// <summary>Leaves out the way of those whom the author has put somewhere.</summary>
    void KeepPlaced(IReadOnlyCollection<string> arguments)
    {
        foreach (var person in State.Crowd.Where(person => person.Goal is not null && arguments.Any(word => word.Split('=')[^1] == person.Id)))
            State = State.With(person with { Goal = null });
    }

    void SendCrowdAway()
    {
        foreach (var person in State.Crowd)
        {
            if (person.Held is not null)
                script.Add(new Row("DEL_PREFAB") { ["name"] = NameOf(person, person.Held) });
            Add("MEMOUT", person);
        }
    }
}
