namespace Nerith;

/// <summary>Turns its object by three degrees a frame, to look at it from all sides.</summary>
public sealed class Rotate : Component, IUpdate
{
    const int Step = 3, Turn = 360 / Step;

    int count;

    public void Update()
    {
        Transform.LocalAngles = new(0, count * Step, 0);
        count = count < Turn ? count + 1 : 0;
    }
}
