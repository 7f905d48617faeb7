using Nerith.Networking;

namespace Nerith.HeartScope;

public static partial class Utility
{
    public static void ErrorBackTitle() => LocalUser.BackToTitle();

    /// <summary>
    /// The board's two requests. Each emits once its answer has been merged. A refusal leads back to the title.
    /// </summary>
    public static class Api
    {
        static LocalUser User => LocalUser.Instance;

        /// <summary>Asks the server for what the player has, and updates <paramref name="board"/> with it.</summary>
        public static Observable<Unit> HeartScopeGet(HeartScopeData board) =>
            API.HeartScopeGet().Failed(static _ => ErrorBackTitle()).Answered(answer =>
            {
                User.Merge(answer);
                board.UpdateData();
            });

        public static Observable<Unit> HeartScopeRelease(HeartScopeData board, HeartScopeNodeData node)
        {
            var row = node.MNode!;
            Log.Info($"start Release API: CharacterID = {board.CharacterID}, NodeID = {row.Id}");
            return API.HeartscopeRelease(board.CharacterID, row.NodeId, [row.ConsumeId], [row.ConsumeQuantity])
                .Failed(static _ => ErrorBackTitle()).Answered(answer =>
                {
                    PyrelleUtilities.HeartScope(row.NodeId, board.CharacterID, [(row.ConsumeId, row.ConsumeQuantity)]);
                    // Before the merge: it compares the answer with what the player had.
                    board.HeroineLvArgument =
                        HeroineLevelUtility.CreateHeroineLvUpArgument(answer.TUserHeroineInventoryList, answer.HeroineRewardList);
                    User.Merge(answer);
                    board.ReleaseResultList = [.. answer.ResultList];
                    board.UpdateData();
                });
        }
    }
}
