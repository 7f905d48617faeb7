using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>People of the valley behind a cast: a market goes about its business, and whoever comes to see something looks at it.</summary>
sealed class Crowd(Script script, NameResolver names, Movement movement, Hands hands)
{
    /// <summary>Metres from the ground to the seat of a chair, for which sitting motions are made.</summary>
    const float SeatHeight = 0.42f;

    /// <summary>
    /// How people in a market stand, by their places in <see cref="CrowdLayout.Busy"/>: of two who talk, one tells and the other one takes
    /// it in. Markets with different casts have different rows.
    /// </summary>
    static readonly string[][] talking =
    [
        "welcome elbow akimbo heed relaxed listen lean folded relaxed behind hip folded".Words(),
        "heed akimbo welcome fold relaxed listen elbow lean relaxed hip folded elbow".Words(),
        "lean welcome fold hip relaxed listen heed akimbo relaxed folded behind think".Words(),
    ];

    /// <summary>What two who talk in a market do while others have a line of theirs: the one who tells, and the one who listens.</summary>
    static readonly (string Tells, string Listens)[] chats =
        [("point", "nod"), ("shrug", "giggle"), ("offer", "tilt"), ("talk2", "nod"), ("talk3", "shake")];

    /// <summary>The places in <see cref="CrowdLayout.Busy"/> of the first one of two who talk with each other; the nearest two do most.</summary>
    static readonly int[] pairs = [0, 2, 0, 6];

    static readonly string[] chattingFaces = "smile joy calm smile curious content smile calm".Words();

    /// <summary>How people of a crowd wait, side by side.</summary>
    static readonly string[] patient = "relaxed elbow behind hip attentive folded idle akimbo listen wrist".Words(),
        sorrowful = "lookDown heart relaxed wrist pray attentive".Words(),
        glad = "cheer clap heart cheer welcome clap".Words(),
        seated = "sit sitBack sitElbows sit sitPonder".Words();

    /// <summary>
    /// How people of crowds look, by their names: the game keeps the model of a name for all places of a story.
    /// </summary>
    readonly Dictionary<string, StoryNames.Extra> looksOfNames = [];

    int linesInMarket;

    StageState State => script.State;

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
            null => isBusy ? PosesInMarket() : names.Feelings.Sorrowful.Contains(options.Face) ? sorrowful : patient,
            "cheer" => glad,
            "sit" => seated,
            _ => [options.Motion]
        };
        // Nobody stands behind herself, or behind somebody who looks like her.
        var cast = State.Marks.Keys.Select(key => names.CastMember(key).Model).ToHashSet();
        var kinds = names.Townsfolk.Where(kind => !State.Marks.ContainsKey(kind.Key) && !cast.Contains(kind.Model)).ToList();
        var looks = ChooseLooks([.. Enumerable.Range(0, people).Select(index => kinds[index % kinds.Count].Key)], cast);
        for (var index = 0; index < people; index++)
        {
            var motion = poses[index % poses.Length];
            var place = isBusy ? CrowdLayout.Busy(index, people) : CrowdLayout.Watching(index, people);
            // There are no chairs: whoever sits does so on the ground.
            var mark = place.Mark with { Y = motion.StartsWith("sit") ? -SeatHeight : 0 };
            var (kind, look) = (kinds[index % kinds.Count], looks[index]);
            var face = options.Face ?? (isBusy ? names.Faces[chattingFaces[index % chattingFaces.Length]] : null);
            var thing = isBusy ? place.Thing : null;
            if (thing is not null)
                motion = names.Things.PoseOf(thing)!;
            var person = kind with
            {
                Id = NameInCrowd(kind.Key, State.Crowd.Count), Model = look.Model, Height = look.Height, Mark = mark, Turned = place.Facing,
                Rest = motion, IsBusy = isBusy, Goal = place.Goal
            };
            Put(person, face ?? "", index);
            if (thing is not null)
                hands.Attach(person, thing);
            script.State = State with { Crowd = State.Crowd.Add(person with { Held = thing }) };
        }
    }

    /// <summary>The same whenever the game is built, as a string's own hash is not.</summary>
    string[] PosesInMarket() => talking[State.Marks.Keys.Sum(static key => key.Sum(static letter => letter)) % talking.Length];

    void Put(CastMember person, string face, int index)
    {
        script.Add("LOAD_NPC", person, person.Rest, face, "", person.Model!)["position"] = person.Mark;
        script.Add("MOVE_CHARA_A", person.Id, 0, person.Mark, new Vector3(0, person.Facing, 0));
        script.Add("SET_BASE_ANIM", person, person.Rest);
        script.Add("CHARA_MOTION_A", person, person.Rest, face)["anim"] = 0;
        script.Add("SET_SCALE", person, "CHARA", "", new Vector3(0.95f + index * 7 % 5 * 0.025f));
        script.Add("CHARA_TIME_SCALE_A", person, 0.82f + index * 5 % 7 * 0.06f);
    }

    static string NameInCrowd(string kind, int number) => $"{kind}{number}";

    /// <summary>
    /// Gives everybody a look of her own, as long as there are any: first those of her kind, then those that others of the valley leave
    /// free. Only then somebody is seen twice, and as far from herself as can be.
    /// </summary>
    /// <param name="kinds">Of which kind each one is.</param>
    /// <param name="cast">The models of those who stand before them.</param>
    List<StoryNames.Extra> ChooseLooks(List<string> kinds, IEnumerable<string?> cast)
    {
        var ids = kinds.Select((kind, index) => NameInCrowd(kind, State.Crowd.Count + index)).ToList();
        var taken = cast.Concat(State.Crowd.Select(static person => person.Model)).ToHashSet();
        taken.UnionWith(ids.Where(looksOfNames.ContainsKey).Select(id => looksOfNames[id].Model));
        // The first one of each kind is the one whom its name means.
        var first = kinds.Distinct().Select(kind => names.LooksOf(kind)[0].Model).ToHashSet();
        List<StoryNames.Extra> chosen = [];
        foreach (var (kind, id) in kinds.Zip(ids))
        {
            if (!looksOfNames.TryGetValue(id, out var look))
            {
                var own = names.LooksOf(kind);
                var others = names.Townsfolk.SelectMany(other => names.LooksOf(other.Key)).Where(other => !first.Contains(other.Model));
                var free = own.Concat(others).Where(one => !taken.Contains(one.Model)).ToList();
                // Who has a part elsewhere in the story would be taken for that person.
                look = free.Find(one => one == own[0] || !names.Seen.Contains(one.Model)) ?? free.FirstOrDefault()
                    ?? own.MinBy(one => chosen.FindLastIndex(other => other.Model == one.Model))!;
                looksOfNames.Add(id, look);
            }
            taken.Add(look.Model);
            chosen.Add(look);
        }
        return chosen;
    }

    /// <summary>Something happens: whoever was busy turns to the cast, one after the other.</summary>
    public void Call(LineOptions options)
    {
        foreach (var (index, person) in State.Crowd.Index())
        {
            var watching = person with { IsBusy = false, Goal = null, Gaze = 0, Turned = CrowdLayout.ToCast(person.Mark, index) };
            var frames = State.IsDark ? 0 : 26 + index * 17 % 30;
            script.Add("MOVE_CHARA_A", person.Id, frames, person.Mark, new Vector3(0, watching.Facing, 0));
            var motion = options.Motion ?? (person.Held is null ? patient[index % patient.Length] : person.Rest);
            script.Add("SET_BASE_ANIM", person, motion);
            script.Add("CHARA_MOTION_A", person, motion, options.Face ?? "Default", "", index * 11 % 24);
            script.Note(watching with { Rest = motion });
        }
    }

    /// <summary>
    /// As a line begins, two in a busy market go on with their talk, another two with each line. They hush while somebody grieves.
    /// </summary>
    public void Chat(string? speakersFace = null)
    {
        linesInMarket++;
        var first = pairs[linesInMarket % pairs.Length];
        if (names.Feelings.Quiet.Contains(speakersFace) || State.Crowd.Count < first + 2)
            return;
        var (one, other) = (State.Crowd[first], State.Crowd[first + 1]);
        if (!MayChat(one) || !MayChat(other))
            return;
        var (tells, listens) = chats[linesInMarket % chats.Length];
        // Each tells something in turn.
        var isTurned = linesInMarket / pairs.Length % 2 == 1;
        script.Add("CHARA_MOTION_A", isTurned ? other : one, tells, "")["anim"] = Gestures.BlendFrames;
        script.Add("CHARA_MOTION_A", isTurned ? one : other, listens, "")["anim"] = Gestures.BlendFrames;

        static bool MayChat(CastMember person) => person is { IsBusy: true, IsPosed: false };
    }

    /// <summary>Who is on her way sets out when the picture is seen.</summary>
    public void SetOut()
    {
        foreach (var person in State.Crowd.Where(person => person.Goal is not null))
        {
            var goal = person.Goal!.Value;
            movement.Walk(person, person.Mark, goal, CastLayout.Yaw(person.Mark, goal), runs: false);
            script.Note(person with { Mark = goal, Goal = null });
        }
    }

    /// <summary>Refuses a row that is written out for somebody who isn't in the crowd of this place: it would do nothing.</summary>
    public void Require(string[] arguments)
    {
        // Only the caller of a script without a place knows who is there.
        if (State.Stage is null)
            return;
        // What somebody holds, and each hand, is named after her, as in "farmer1-left".
        var missing = arguments.Select(static word => word.Split('=')[^1].Split('-')[0])
            .FirstOrDefault(word => names.IsOfCrowd(word) && !State.Crowd.Exists(person => person.Id == word));
        if (missing is not null)
            throw new FormatException($"{missing} is not here; " + (State.Crowd.IsEmpty
                ? "this place has no crowd" : $"the crowd has {string.Join(", ", State.Crowd.Select(static person => person.Id))}"));
    }

    public void SendAway()
    {
        foreach (var person in State.Crowd)
        {
            hands.Take(person);
            script.Add("MEMOUT", person);
        }
    }
}
