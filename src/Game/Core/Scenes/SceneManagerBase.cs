using System.Diagnostics;

namespace Nerith
{
    /// <summary>For components that are called when their scene is ready.</summary>
    public interface ISceneInitializedHandler
    {
        void OnInitialized();
    }
}

namespace Nerith.General
{
    /// <summary>
    /// Controls a scene. It is initialized, gets the scene's arguments, and reports once that the scene is ready. Those
    /// who subscribe later get that report too.
    /// </summary>
    public abstract class SceneManagerBase : Component
    {
        const int PauseMilliseconds = 100;

        readonly ReplaySubject<Unit> onSceneInitialized = new(1);
        bool notificationReceived;

        public Observable<Unit> OnSceneInitialized => onSceneInitialized;

        public virtual void OnInitialize() => Loading.Instance.Show(LoadingType.Tips);

        /// <summary>
        /// Every manager ends this with <see cref="NotifyOnSceneInitialized"/>, at once or after its own loading.
        /// </summary>
        public abstract void OnDataLoaded(IReadOnlyDictionary<string, object?> data);

        /// <summary>Called when the change to this scene has ended.</summary>
        public virtual void ChangeToComplete() { }

        protected void NotifyOnSceneInitialized()
        {
            if (notificationReceived)
                return;
            notificationReceived = true;
            onSceneInitialized.OnNext(Unit.Default);
            Run(ExecuteEventsToAllScenodes<ISceneInitializedHandler>(static handler => handler.OnInitialized()));
        }

        protected void NotifyOnError(Exception error)
        {
            if (notificationReceived)
                return;
            notificationReceived = true;
            onSceneInitialized.OnCompleted(Result.Failure(error));
        }

        protected override void OnDestroy() => ResumeSettings.Instance.SaveToPlayerPrefs();

        /// <summary>Calls all handlers of the scene. If that takes long, it is spread over several frames.</summary>
        IEnumerator<Wait> ExecuteEventsToAllScenodes<T>(Action<T> call) where T : class
        {
            var nodes = Node.Scene!.Everything().ToList();
            var portion = Stopwatch.StartNew();
            for (var i = 0; i < nodes.Count; i++)
            {
                if (nodes[i].IsAlive)
                    foreach (var handler in nodes[i].GetAll<T>().ToList())
                        call(handler);
                // If all handlers fit into one frame, the progress bar is left to the loads that they begin.
                if (portion.ElapsedMilliseconds <= PauseMilliseconds || i == nodes.Count - 1)
                    continue;
                Loading.Instance.SetLoadProgress(i + 1, nodes.Count);
                yield return Wait.Frame;
                portion.Restart();
            }
        }
    }
}
