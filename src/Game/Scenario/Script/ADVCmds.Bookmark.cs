namespace Nerith.ADV;

// The way back to the line at which the player has left a story. The title card covers it.
public sealed partial class ADVCmds
{
    /// <summary>
    /// Counts a line before it is shown or passed over. False as long as the title card, behind which the story has come
    /// back to this line, still appears.
    /// </summary>
    public bool ReachLine()
    {
        if (Bookmark is { IsReturning: true, IsCatchingUp: false } && !Loading.Instance.HideScenario(waitAnim: true))
            return false;
        Bookmark.Reach();
        return true;
    }

    /// <summary>Lets everybody end the gestures that the player has seen before.</summary>
    public void EndCatchingUp() => CharacterModel.EndGestures();

    /// <summary>Adds a line that has been read before to the backlog.</summary>
    void PassOver(EventTextUIArgument line, Action read)
    {
        CommonUI.LogManager.Add(line.ToLog(FlashVariable));
        CharacterModel.ForgetTalkers();
        read();
    }
}
