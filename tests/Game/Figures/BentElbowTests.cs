using System.Numerics;
using Nerith.Makers.Figures;

namespace Nerith.Game.Tests;

public sealed class BentElbowTests
{
    /// <summary>A fold that lost its thickness would look like a cut tube; the sleeve of an arm held straight is some 25 mm thick there.</summary>
    [Theory]
    [InlineData(90, 0)]
    [InlineData(140, 0)]
    [InlineData(140, 80)]    // with the palm turned
    public Task An_elbow_stands_out_as_far_as_the_arm_is_thick(float bend, float roll) => GameThread.Run(() =>
    {
        Studio.OpenDisplay(64, 64);
        Loop.Start();
        try
        {
            var riese = Character.ReadAll(ContentFolder.Path)[0];
            var figure = Model.Load(Path.Combine(ContentFolder.Built, riese.Model)).Template.Instantiate();
            figure.Get<Animator>()!.Enabled = false;
            var (upper, lower, hand) = (Bone("UpperArm"), Bone("LowerArm"), Bone("Hand"));
            var along = Vector3.Normalize(hand.LocalPosition);
            var ahead = figure.FindBelow("Face")!.Transform.LocalPosition with { X = 0, Y = 0 };
            var hinge = Vector3.Normalize(Vector3.Cross(along, ahead));
            lower.LocalRotation = Quaternion.CreateFromAxisAngle(hinge, float.DegreesToRadians(bend))
                * Quaternion.CreateFromAxisAngle(along, float.DegreesToRadians(roll));
            Loop.Step(1 / 30f);
            var elbow = lower.Position;
            var outwards = Vector3.Normalize(
                Vector3.Normalize(elbow - upper.Position) + Vector3.Normalize(elbow - hand.Position));
            var body = new PosedPoints(figure.FindBelow("M_Body")!.Get<MeshRenderer>()!);
            var sleeve = Enumerable.Range(0, figure.FindBelow("M_Body")!.Get<MeshRenderer>()!.Mesh!.Points.Length)
                .Select(vertex => body[(uint)vertex] - elbow).Where(static point => point.Length() < 0.06f);
            Assert.InRange(sleeve.Max(point => Vector3.Dot(point, outwards)), 0.022f, 0.034f);

            Transform Bone(string part) => figure.FindBelow($"SK_L_{part}")!.Transform;
        }
        finally
        {
            Loop.Stop();
        }
        return true;
    });
}
