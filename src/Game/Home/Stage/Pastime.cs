using Nerith.Figures;
using Nerith.Stages;

namespace Nerith.Home;

/// <summary>What a heroine does at a place of the home, whoever she is, and what she holds for it.</summary>
public sealed class Pastime : Component
{
    /// <summary>The cameras are placed for a heroine of so many metres.</summary>
    const float UsualHeight = 1.62f;

    static readonly Vector3 Wind = new(0.8f, 0.1f, -0.2f);

    /// <summary>
    /// The movement of pastimes.txt that the heroine does here; empty if she only stands. While she talks, she does the movement
    /// with "Pause" after its name.
    /// </summary>
    [Authored] readonly string motion = "";

    /// <summary>Templates of what the heroine holds, placed as in her fist.</summary>
    [Authored] readonly Scenode leftHand = null!, rightHand = null!;

    /// <summary>Carries the near cameras, and goes up and down with the heroine's height.</summary>
    [Authored] readonly Transform nearCameras = null!;

    /// <summary>Whether the heroine is busy, and looks at the player only when the camera is close.</summary>
    public bool IsAbsorbing => motion.Length > 0;

    /// <summary>Call it when the heroine's animator has a home controller of its own, whose clips it changes.</summary>
    public void Begin(LiveFigure figure)
    {
        figure.Node.GetOrAdd<Breeze>().Force = Wind;
        nearCameras.LocalPosition = new(0, figure.Height - UsualHeight, 0);
        Hand(leftHand, figure.Properties!.LeftHand);
        Hand(rightHand, figure.Properties.RightHand);
        if (figure.Animator is not { Controller: { } controller, OwnClips: { } clips } animator)
            return;
        if (!IsAbsorbing)
        {
            controller["idle"] = figure.IdleClip(IdlePlace.Home);
            return;
        }
        controller["idle"] = clips[$"{motion}Pause"];
        controller["pastime"] = clips[motion];
        animator.SetLayerWeight(animator.LayerIndex("Pause"), 1);
        animator.SetLayerWeight(animator.LayerIndex("Pastime"), 1);
    }

    static void Hand(Scenode things, Transform fist)
    {
        foreach (var thing in things.Children)
            thing.Instantiate(fist.Node);
    }
}
