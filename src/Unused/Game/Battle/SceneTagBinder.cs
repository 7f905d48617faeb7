using Nerith.Battle;
using static Nerith.Battle.VirtualScenode;

namespace Nerith.SkillSystem;

/// <summary>
/// Finds the objects that play the parts of a timeline by their names, in a scene without a battle. So a timeline can be
/// tried there.
/// </summary>
public sealed class SceneTagBinder : Component
{
    static readonly (VirtualScenode Tag, Func<Scenode, bool> Fits)[] ofScene =
    [
        (MainCamera, node => node.Name == "MainCamera"),
        (TargetRoot, node => node.Name == "Targets"),
        (CameraEpicenter, node => node.Name == "CameraEpicenter"),
        (MapObjectRoot, node => node.Get<BlackOuter>() is not null),
        (CrossFader, node => node.Get<Qel.Graphics.PostEffect.ShaderPackage.CrossFade>() is not null),
    ];

    static readonly (VirtualScenode Tag, Func<Scenode, bool> Fits)[] ofProponent =
    [
        (ProponentCharacterWeaponR, Named("WEP", "_R")),
        (ProponentCharacterWeaponL, Named("WEP", "_L")),
        (ProponentCharacterMainAnimator, node => Animates(node, isWeapon: false)),
        (ProponentCharacterWepAnimator,
            node => Animates(node, isWeapon: true) && !node.Name.StartsWith("WEP_PC", StringComparison.Ordinal)),
        .. Enumerable.Range(0, 4).Select(i => (ProponentCharacterWeaponR1 + i, Named("WEP", i == 0 ? "_R" : $"_R{i + 1}"))),
        .. Enumerable.Range(0, 4).Select(i => (ProponentCharacterWeaponL1 + i, Named("WEP", i == 0 ? "_L" : $"_L{i + 1}"))),
        (ProponentCharacterHead, Named("SK_Head")),
        (ProponentCharacterRHand, Named("SK_R_Hand")),
        (ProponentCharacterLHand, Named("SK_L_Hand")),
        (ProponentCharacterParts, Named("WEP_PC")),
        (ProponentCharacterOldRoot, Named("Top_Null")),
    ];

    static readonly (VirtualScenode Tag, Func<Scenode, bool> Fits)[] ofOpponent =
    [
        (OpponentCharacterWeaponR, Named("WEP", "_R")),
        (OpponentCharacterWeaponL, Named("WEP", "_L")),
        (OpponentCharacterMainAnimator, node => Animates(node, isWeapon: false)),
        (OpponentCharacterWepAnimator, node => Animates(node, isWeapon: true)),
    ];

    /// <summary>The objects that were found. A tag has one row for each slot of its side.</summary>
    public List<(VirtualScenode Tag, Scenode? Node)> Tags { get; } = [];

    /// <summary>The number of rows with the tag <see cref="Universal"/>, which an author may fill.</summary>
    [Authored] public int UniversalNum { get; set; } = 16;

    public static void DisableAimConstraint(Scenode? node) => node?.Get<AimConstraint>()?.Enabled = false;

    public static void SetParentConstraint(Scenode? weapon, Scenode? bound)
    {
        if (bound is not null)
            weapon?.Tree().FirstOrDefault(Named("SK_ALL"))?.Get<ParentConstraint>().SetSource(bound.Transform);
    }

    /// <summary>Searches the scene anew.</summary>
    public void ResetTag()
    {
        var kept = UniversalNum < 1 ? [] : Tags.FindAll(row => row is (Universal, not null));
        var nodes = Node.Scene!.Roots.SelectMany(root => root.Tree()).ToList();
        var sides = nodes.Select(node => node.Get<TagBinder>()).FirstOrDefault(binder => binder is not null);
        var (own, other) = (sides?.Proponent?.Node, sides?.Opponent?.Node);
        Tags.Clear();
        Tags.Add((Root, Node));
        Add(nodes, ofScene);
        Tags.AddRange((ProponentTeamRoot, own), (OpponentTeamRoot, other));
        foreach (var slot in own?.Children ?? [])
            if (slot.Children.Count == 0)
                AddAnchor(slot, ProponentAllCenter, ProponentAllFix);
            else
                AddProponent(slot);
        foreach (var slot in other?.Children ?? [])
            if (slot.Children.Count == 0)
                AddAnchor(slot, OpponentAllCenter, OpponentAllFix);
            else if (slot.Children.Count >= 3)
                AddCharacter(slot, OpponentCharacterRoot, OpponentCharacterParent, ofOpponent);
        Tags.AddRange(kept);
        Tags.AddRange(Enumerable.Repeat<(VirtualScenode, Scenode?)>((Universal, null), Math.Max(0, UniversalNum - kept.Count)));
    }

    public Scenode? Get(VirtualScenode tag, int index)
    {
        var rows = Tags.FindAll(row => row.Tag == tag);
        if (index >= rows.Count)
            Log.Error($"tag({tag})がみつりません。:{index}");
        else if (rows[index].Node is null)
            Log.Error($"tag({tag})の中身がNoneです。:{index}");
        return rows.ElementAtOrDefault(index).Node;
    }

    /// <summary>The tag of an object. An untagged object below the root counts as <see cref="Prefab"/>.</summary>
    public VirtualScenode Get(IDestroyable? thing, Scenode? root)
    {
        if (SkillSystemUtility.GetScenode(thing) is not { } node)
            return None;
        var tag = Tags.Find(row => row.Node == node).Tag;
        if (tag != None)
            return tag;
        return root is not null && root.Tree().Contains(node) ? Prefab : None;
    }

    /// <summary>Fills a container with the parts for the characters of two slots. Parts that nobody plays stay empty.</summary>
    public VirtualScenodeContainer AsVirtualScenodeContainer(int proponentIndex, int opponentIndex)
    {
        var container = new VirtualScenodeContainer(parts =>
        {
            foreach (var rows in Tags.GroupBy(row => row.Tag, row => row.Node))
                parts.Set(rows.Key, rows.ElementAtOrDefault(rows.Key switch
                {
                    >= ProponentCharacterParent and < OpponentTeamRoot => proponentIndex,
                    >= OpponentCharacterParent and < Prefab => opponentIndex,
                    _ => 0
                }));
        });
        container.Init();
        return container;
    }

    static Func<Scenode, bool> Named(params string[] words) => node => words.All(node.Name.Contains);

    static bool Animates(Scenode node, bool isWeapon) =>
        node.Get<Animator>() is not null && node.Name.StartsWith("WEP", StringComparison.Ordinal) == isWeapon;

    void Add(IEnumerable<Scenode> nodes, (VirtualScenode Tag, Func<Scenode, bool> Fits)[] parts) =>
        Tags.AddRange(parts.Select(part => (part.Tag, nodes.FirstOrDefault(part.Fits))));

    void AddAnchor(Scenode node, VirtualScenode center, VirtualScenode fix)
    {
        if (node.Name.Contains("center") || node.Name.Contains("fix"))
            Tags.Add((node.Name.Contains("center") ? center : fix, node));
    }

    void AddCharacter(Scenode slot, VirtualScenode root, VirtualScenode body, (VirtualScenode, Func<Scenode, bool>)[] parts)
    {
        Tags.AddRange((root, slot), (body, slot.Children.FirstOrDefault(node => node.Name.Contains("PC") || node.Name.Contains("MOB"))));
        Add(slot.Tree(), parts);
    }

    void AddProponent(Scenode slot)
    {
        AddCharacter(slot, ProponentCharacterRoot, ProponentCharacterParent, ofProponent);
        var head = First("SK_Head");
        DisableAimConstraint(head);
        DisableAimConstraint(head?.Parent);
        // Bits float by themselves.
        if (Node.Scene!.Name.Contains("BI"))
            return;
        SetParentConstraint(First("WEP", "_R"), First("SK_R_Weapon"));
        SetParentConstraint(First("WEP", "_L"), First("SK_L_Weapon"));

        Scenode? First(params string[] words) => slot.Tree().FirstOrDefault(Named(words));
    }
}

/// <summary>Marks the two sides of a scene in which timelines are tried out.</summary>
public sealed class TagBinder : Component
{
    [Authored] public Transform? Proponent { get; set; }
    [Authored] public Transform? Opponent { get; set; }
}
