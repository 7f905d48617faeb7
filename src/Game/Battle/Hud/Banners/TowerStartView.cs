namespace Nerith.Battle.UI;

/// <summary>The banner with the floor of the tower. It is shown for some seconds or until a tap.</summary>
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
        time += Time.Delta;
        if (time > Disptime)
            End();
    }

    protected override void OnCreate() => FullScreen.Clicked.Subscribe(_ => End()).AddTo(this);

    void End()
    {
        IsUseUpdate = false;
        FullScreen.Node.ActiveSelf = false;
    }
}
