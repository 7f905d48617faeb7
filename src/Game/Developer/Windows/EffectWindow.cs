/*
 * Filters the master data by the typed words in each GUI pass and draws up to twelve rows, each
 * with its own Play and Stop. Playing is left to a FyrexLevelEditor on the window's node; the
 * first Play of a name adds an entry there and loads its prefab, later ones reuse the entry. The
 * indices dictionary ties a name to its entry's place, so entries must stay where they were added.
 */
using Nerith.Effect;
using static Nerith.SkillSystem.Fyrex.FyrexLevelEditor;

namespace Nerith.SkillSystem.Fyrex;

/// <summary>Finds any effect by a part of its name and plays it before the camera.</summary>
public sealed class EffectWindow : DebugWindow
{
    const int Lines = 12;
    const float Distance = 4;

    static readonly EditorOptionsWrap buttonSize = new() { width = 90 };

    readonly DebugRuntimeWindow rw = new(0, 0, 700, 20);
    readonly Dictionary<string, int> indices = [];
    FyrexLevelEditor editor = null!;
    string words = "";
    long trigger;

    protected override void OnCreate()
    {
        base.OnCreate();
        editor = Node.Add<FyrexLevelEditor>();
    }

    protected override void OnGUI()
    {
        rw.Init();
        if (!rw.Window("Effects", Close))
            return;
        words = rw.TextField("Name contains", words);
        // Clamped before it is stored, so a typed -3 becomes 0 and plays without a trigger.
        trigger = Math.Clamp(rw.LongField("Trigger at the start (0: none)", trigger), 0, ParticleEffect.Triggers);
        if (!EffectPathManager.Instance.IsReady)
        {
            rw.LabelField("The effects are known after the login.");
            return;
        }
        var found = MasterData.GetMEffectAll()
            .Where(row => row.Name.Contains(words, StringComparison.OrdinalIgnoreCase)).ToList();
        rw.LabelField("Found", $"{found.Count}");
        foreach (var row in found.Take(Lines))
            EffectGUI(row.Name);
    }

    void EffectGUI(string name)
    {
        using var row = rw.HorizontalScope();
        var isPlaying = indices.TryGetValue(name, out var index) && editor.IsPlaying(index);
        rw.LabelField(name);
        rw.ValueField(isPlaying ? "plays" : "", buttonSize);
        if (rw.Button("Play", buttonSize))
            Play(name);
        // For an unknown name index is 0, so without the key check Stop would end the effect of
        // the first entry.
        if (rw.Button("Stop", buttonSize) && indices.ContainsKey(name))
            editor.StopEffect(index);
    }

    void Play(string name)
    {
        if (Camera.Main is { } eye)
        {
            eye.Node.GetOrAdd<EffectCamera>();
            // Read only when a new copy is made: Play on a running effect starts it anew where it
            // stands.
            editor.Origin = eye.Transform.Position + eye.Transform.Forward * Distance;
        }
        if (indices.TryGetValue(name, out var index))
        {
            editor.SetPlayEffectTrigger(index, (int)trigger);
            editor.PlayEffect(index);
            return;
        }
        // The count before the Add is the new entry's place. It is noted before the prefab
        // arrives, so a second Play during the load finds this entry, does nothing for want of a
        // prefab, and adds no double.
        indices[name] = index = editor.FyrexViewDataCount;
        var entry = new FyrexViewData { playTrigger = (int)trigger };
        editor.fyrexViewList.Add(entry);
        EffectResourcesManager.Instance.ReferenceWhileAlive(name, Node);
        EffectResourcesManager.Instance.LoadPrefab(name).Subscribe(template =>
        {
            entry.fyrexPrefab = template;
            editor.PlayEffect(index);
        }).AddTo(this);
    }
}
