namespace Nerith.Battle;

/// <summary>Places the camera rig so that those who matter stand whole between the parts of the HUD.</summary>
public sealed class ShotComposer : Component
{
    [Authored] readonly VirtualCamera lens = null!;

    public void OverShoulder(int index) => Place(new(-5.5f, 1.5f, -1), new(3, 70, 0), 36);

    public void Party() => Place(new(3.5f, 1.6f, -2), new(5, -72, 0), 34);

    public void BothSides() => Place(new(-5.5f, 2.8f, -9.5f), new(10, 30, 0), 32);

    void Place(Vector3 position, Vector3 angles, float fieldOfView)
    {
        Transform.Position = position;
        Transform.WorldAngles = angles;
        lens.FieldOfView = fieldOfView;
    }
}
