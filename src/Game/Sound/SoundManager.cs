using Nerith.OvraSound;
using static Nerith.General.SoundEnum;

namespace Nerith.Auralis;

/// <summary>
/// The sound of the game: <c>SoundManager.Instance.SePlayer.Play(MasterData.GetMSound(id))</c>. Callers never learn
/// whether it comes from a downloaded bank or, before anything is downloaded, from a clip that is built in.
/// </summary>
public sealed class SoundManager : Component, IDisposable
{
    static readonly PerGame<bool> isEnable = new(static () => true);
    static readonly PerGame<iSoundInternalManager> builtIn = new(static () => new InAppSoundInternalManager());
    static readonly PerGame<iSoundInternalManager> bankBackEnd = new(static () => new SoundInternalManager());
    static readonly PerGame<SoundManager?> instance = new(static () => null);

    bool isFeatureLoad;

    public static SoundManager Instance =>
        OvraEx.Expand.Instancing(instance.Value, static () => new Scenode("AuralisSoundManager").Add<SoundManager>())!;

    /// <summary>Whether there is a manager. For clean-up code, which must not create one.</summary>
    public static bool IsExist => !instance.Value.IsGone();

    /// <summary>Whether sounds from banks are loaded and played.</summary>
    public static bool IsEnable
    {
        get => isEnable.Value;
        set => isEnable.Value = value;
    }

    /// <summary>Whether the built-in clips are played instead of the banks. A change ends what sounds.</summary>
    public bool IsFeatureLoad
    {
        get => isFeatureLoad;
        set
        {
            if (value == isFeatureLoad)
                return;
            AudioPlayer.Stop(SoundUtility.FADE);
            SePlayer.Stop();
            VoicePlayer.Stop();
            isFeatureLoad = value;
        }
    }

    public iSoundPlayer VoicePlayer => SoundInternal.VoicePlayer;

    /// <summary>Plays the music, one piece at a time.</summary>
    public iSoundPlayer AudioPlayer => SoundInternal.AudioPlayer;

    public iSoundPlayer SePlayer => SoundInternal.SePlayer;

    public string[] Banks => SoundInternal.SoundLoader.GetBanks();

    /// <summary>Raised for every new sound, which may still wait to start.</summary>
    public event Action<iSound>? OnPlayerPlay;

    internal static iSoundInternalManager BankBackEnd => bankBackEnd.Value;

    iSoundInternalManager SoundInternal => isFeatureLoad ? builtIn.Value : BankBackEnd;

    public static void Release() => instance.Value.Alive()?.Dispose();

    public bool IsNeedLoadBank(string bankName) => SoundInternal.SoundLoader.IsNeedLoadBank(bankName);

    public bool IsLoadedBank(string bankName) => SoundInternal.SoundLoader.IsLoadedBank(bankName);

    public IEnumerator<Wait> LoadBank(string bankName, Action? onComplete = null)
    {
        if (IsEnable)
            yield return Wait.For(SoundInternal.SoundLoader.LoadBank(bankName, onComplete));
        else
            onComplete?.Invoke();
    }

    public IEnumerator<Wait> UnloadBank(string bankName, Action? onComplete = null) =>
        SoundInternal.SoundLoader.UnloadBank(bankName, onComplete);

    public void Pause(bool value)
    {
        VoicePlayer.Pause(value);
        AudioPlayer.Pause(value);
        SePlayer.Pause(value);
    }

    /// <summary>Ends voices and effects and gives up the banks. The music is the caller's to end.</summary>
    public void Dispose()
    {
        VoicePlayer.Stop();
        SePlayer.Stop();
        SoundInternal.SoundLoader.Dispose();
    }

    /// <summary>The player on the child of that name; both are made if they are not there.</summary>
    internal T CreateSoundPlayer<T>(string obj_name, PlayerType playerType) where T : Component, iSoundPlayer, new()
    {
        var player = Child(obj_name).GetOrAdd<T>();
        player.PlayerType = playerType;
        player.OnPlay = sound => OnPlayerPlay?.Invoke(sound);
        return player;
    }

    internal T CreateSoundLoader<T>(string obj_name) where T : Component, iSoundLoader, new() =>
        Child(obj_name).GetOrAdd<T>();

    protected override void OnCreate()
    {
        if (instance.Value != this)
            instance.Value.Alive()?.Node.DestroyNow();
        instance.Value = this;
        Scenes.Keep(Node);
        PerLogin.OnEnd(Release);
        Node.GetOrAdd<SoundListener>();
    }

    protected override void OnDestroy()
    {
        if (instance.Value == this)
            instance.Value = null;
    }

    Scenode Child(string name) => Node.Find(name) ?? new Scenode(name, Node);
}
