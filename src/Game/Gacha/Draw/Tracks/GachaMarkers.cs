using Nerith.Auralis;

namespace Nerith.Gacha;

/// <summary>Marks a state of the piece's timeline.</summary>
public sealed class GachaTagMarker : TrackMarker
{
    [Authored] public GachaProductionObject.STATE_TIMELINE GachaTag { get; set; }
}

/// <summary>The shard has taken a colour.</summary>
public sealed class ChangeCardMarker : TrackMarker
{
    [Authored] public GachaProduction.ProductionType ProductionType { get; set; }
}

/// <summary>A new costume comes into view, or leaves it.</summary>
public sealed class NewCostumeMarker : TrackMarker
{
    public enum Action { Show, Hide }

    [Authored] public Action Does { get; set; }
}

public sealed class GachaVoiceMarker : TrackMarker
{
    [Authored] public GachaVoiceType GachaVoiceType { get; set; } = GachaVoiceType.None;
}

public enum GachaVoiceType { None = -1, Card, Costume, Still, Debut }

/// <summary>Stops the piece until the player taps the screen.</summary>
public sealed class WaitTouchMarker : TrackMarker;

/// <summary>Passes markers of the timeline on to its piece.</summary>
public abstract class GachaMarkerReceiver : Component
{
    public GachaProductionObject? GachaObject { get; set; }
}

/// <summary>Handles the markers of one type and ignores all others.</summary>
public abstract class GachaMarkerReceiver<TMarker> : GachaMarkerReceiver, IMarkerReceiver where TMarker : TrackMarker
{
    public void OnMarker(TrackMarker marker)
    {
        if (marker is TMarker own)
            Receive(own);
    }

    protected abstract void Receive(TMarker marker);
}

public sealed class GachaTagMarkerReceiver : GachaMarkerReceiver<GachaTagMarker>
{
    protected override void Receive(GachaTagMarker marker) => GachaObject?.ReceiveNotice(marker.GachaTag);
}

public sealed class ChangeCardMarkerReceiver : GachaMarkerReceiver<ChangeCardMarker>
{
    protected override void Receive(ChangeCardMarker marker) => GachaObject?.ChangeCard(marker.ProductionType);
}

public sealed class NewCostumeMarkerReceiver : GachaMarkerReceiver<NewCostumeMarker>
{
    protected override void Receive(NewCostumeMarker marker) =>
        GachaObject?.NewCostume(marker.Does == NewCostumeMarker.Action.Show);
}

public sealed class WaitTouchMarkerReceiver : GachaMarkerReceiver<WaitTouchMarker>
{
    [Authored] readonly ParticleEffect? triggerEffect = null;
    [Authored] readonly int trigger = -1;

    protected override void Receive(WaitTouchMarker marker) => GachaObject?.WaitTouch(triggerEffect, trigger);
}

public sealed class GachaVoiceMarkerReceiver : GachaMarkerReceiver<GachaVoiceMarker>
{
    /// <summary>A voice of the draws for each <see cref="GachaVoiceType"/>; -1 is silence.</summary>
    public IReadOnlyList<int> VoiceIds { get; set; } = [];

    protected override void Receive(GachaVoiceMarker marker)
    {
        var type = (int)marker.GachaVoiceType;
        if (type >= 0 && type < VoiceIds.Count && MasterData.GetMGachaVoice(VoiceIds[type]) is { } row)
            SoundManager.Instance.VoicePlayer.Play(row, SoundUtility.VOLUME, SoundUtility.NOFADE);
    }
}
