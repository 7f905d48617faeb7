namespace Nerith.Battle.UI;

/// <summary>The floor of the tower, shown until the player taps or its time is over.</summary>
public sealed class TowerStartView : Banner, IUpdate
{
    const float Disptime = 2.8f;

    [Authored] readonly Text number = null!;

    float time;

    [Authored] public Button FullScreen { get; } = null!;

    public bool IsUseUpdate { get; private set; }

    public void Initialize(int floor)
    {
        number.Value = $"{floor:D3}";
        time = 0;
        IsUseUpdate = true;
        FullScreen.Node.ActiveSelf = true;
        Open();
    }

    public void Update()
    {
        if ((time += Time.Delta) > Disptime)
            End();
    }

    protected override void OnCreate() => FullScreen.Clicked.Subscribe(_ => End()).AddTo(this);

    void End() => IsUseUpdate = FullScreen.Node.ActiveSelf = false;
}
