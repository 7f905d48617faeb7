using Google.Protobuf;
using Nerith.Api.Training;
using Nerith.Networking;

namespace Nerith.Training;

// The requests about lessons. Each emits its answer once LocalUser has the new lessons; merging the rest is up to the caller.
public static partial class Utility
{
    /// <param name="News">
    /// What the lessons have earned since the last request. Its records are not merged yet, and its missions not announced.
    /// </param>
    public sealed record Response(TrainingData Data, ILessonAnswer News);

    /// <param name="failed">Handles a refusal instead of the usual dialogs.</param>
    public static Observable<Response> APIGet(Action<ResponseHeader> failed) =>
        Send(DummySurver.Get, () => API.TrainingGet().Failed(failed), PyrelleUtilities.TrainingGet);

    public static Observable<Response> APICharge(IReadOnlyCollection<TrainingItemData> items, Action<ResponseHeader> failed) =>
        Send(() => DummySurver.Charge(items),
            () => API.TrainingCharge(items.Select(static item => item.ItemID), items.Select(static item => item.ConsumeNum))
                .Failed(failed),
            PyrelleUtilities.TrainingCharge);

    /// <summary>Puts a character into a frame; 0 empties it. Nothing changes before the server has agreed.</summary>
    public static Observable<Response> APICharacterChange(
        TrainingData data, int frame, int characterId, Action<ResponseHeader> failed)
    {
        var members = data.TrainingFrameDatas.Take(data.AvarableFrame).Select(static member => member.CharacterID).ToList();
        members[frame] = characterId;
        return Send(() => DummySurver.SetMember(members), () => API.TrainingSetMember(members).Failed(failed),
            PyrelleUtilities.TrainingSetMember);
    }

    static Observable<Response> Send<T>(Func<Response> simulate, Func<RequestObject<T>> ask, Action<T> record)
        where T : IMessage<T>, ILessonAnswer
    {
        var answers = TrainingDebug.Instance.IsLocalTraining
            ? Observable.Defer(() => Observable.Return(simulate()))
            : Observable.Defer(ask).Select(call =>
            {
                record(call.Response);
                var data = new TrainingData { StartTime = CurrentUnixTime };
                data.SetTrainingData(call.Response.TrainingData);
                return new Response(data, call.Response);
            });
        return answers.Do(static answer =>
        {
            DebugLog.Log(LogMode.Lesson, $"Charged for {answer.Data.ChargedTime} s");
            LocalUser.Instance.UpdateTrainingData(answer.Data);
        });
    }
}
