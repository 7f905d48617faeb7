using Nerith.Battle.UI;

namespace Nerith.Battle;

/// <summary>
/// A pop-up icon that tells which buff, debuff or state a unit has just got. The unit's plate shows the same icon.
/// </summary>
public sealed class EffectSign : PopUp
{
    public static readonly VFXID Id = "EffectSign";

    const float Margin = 6;

    [Authored] readonly BuffIcon icon = null!;

    public BuffIconKey Key { get; private set; }

    /// <summary>Shows a sign, unless the body is outside the picture: there it would seem to belong to another unit.</summary>
    public static IEnumerator<Wait> Show(BattleContext context, BattleCharacter body, BuffIconKey key) =>
        context.Effects.Fetch(context.Path.ToVFXPrefab(Id), template =>
        {
            if (context.Camera.WorldToViewport(body.Middle) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 })
                context.Effects.Play(body, template, copy => copy.Get<EffectSign>()!.Init(body.Top, key), context.PopUps.Node);
        });

    EffectSign Init(Vector3 target, BuffIconKey key)
    {
        Anchor = target;
        Key = key;
        Size = new(((Quadnode)icon.Transform).Width * icon.Transform.LocalScale.X + Margin);
        icon.Render(key, turns: 0);
        return this;
    }
}
