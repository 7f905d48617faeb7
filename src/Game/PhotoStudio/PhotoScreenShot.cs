/*
 * A photograph is a small state machine that Update advances by one step per call. It starts when
 * the shutter's flag appears in the cache, blocks the back key, hides the interface and asks the
 * display for its next picture. Develop then saves that picture and End waits for the player's
 * answer to a dialog. The answer only sets the mode to ReturnHides; the next Update restores what
 * Hides had put away.
 */
using System.Globalization;
using Nerith.UI;
using SkiaSharp;

namespace Nerith.Photo;

/// <summary>
/// Takes photographs, one at a time: the whole window without the interface, drawn at the highest quality and saved as a
/// file.
/// </summary>
public sealed class PhotoScreenShot : PhotoBase, IUpdate
{
    /// <summary>
    /// ScreenShotWait has no case in Update, so the mode rests there until the notice in End
    /// reports back.
    /// </summary>
    public enum Mode { None, Ready, ScreenShot, ScreenShotWait, ReturnHides }

    const float FlashSeconds = 0.35f;

    [Authored] readonly List<Scenode> hides = [];
    [Authored] readonly CanvasGroup flash = null!;

    /// <summary>
    /// Runs parallel to hides, index by index, so that parts which were already inactive stay so
    /// after ReturnHides.
    /// </summary>
    readonly List<bool> memoryActives = [];
    bool isBackButtonActive;
    /// <summary>
    /// Both handles can be disposed more than once, as the normal path and OnDestroy each do it, so
    /// they have to tolerate that.
    /// </summary>
    IDisposable? finest, stopBackKey;

    public string FileName { get; private set; } = "";

    /// <summary>The full path of the last photograph.</summary>
    public string FilePath { get; private set; } = "";

    public Mode CurrentMode { get; private set; }

    /// <summary>Named after the moment, in the device's own time.</summary>
    public static string ScreenShotFilePath() =>
        $"ScreenShot{DeviceClock.Now.ToString("yyyy_MM_dd_HH_mm_ss", CultureInfo.InvariantCulture)}.png";

    public void Update()
    {
        switch (CurrentMode)
        {
            case Mode.None when Cache.IsScreenShot:
                // The key would leave the studio, and the photograph with it.
                stopBackKey = BackButtonManager.CreateStopBackKeyHandle();
                CurrentMode = Mode.Ready;
                break;
            case Mode.Ready:
                Hides();
                CurrentMode = Mode.ScreenShot;
                break;
            case Mode.ScreenShot:
                // Set before Take, which without a display goes straight to End; the other order
                // could overwrite a ReturnHides set there.
                CurrentMode = Mode.ScreenShotWait;
                Take();
                break;
            case Mode.ReturnHides:
                ReturnHides();
                CurrentMode = Mode.None;
                break;
        }
    }

    public void Hides()
    {
        memoryActives.Clear();
        foreach (var part in hides)
        {
            memoryActives.Add(part.ActiveSelf);
            part.ActiveSelf = false;
        }
        isBackButtonActive = BackButtonManager.Instance.IsDisplay();
        BackButtonManager.Instance.SetDisplay(false);
        Header.Instance.ChangeHeaderMode(HeaderMode.Hide);
        UIManager.DestroyToast();
        // The press of the shutter still sparkles.
        TapEffect.GetTapEffect?.Active(false);
        TapEffect.GetTapEffect?.StopTapEffect();
        finest = RenderQuality.Finest();
    }

    public void ReturnHides()
    {
        // Develop releases this earlier; when there was no display to capture, it is released
        // here.
        finest?.Dispose();
        foreach (var (part, wasActive) in hides.Zip(memoryActives))
            part.ActiveSelf = wasActive;
        BackButtonManager.Instance.SetDisplay(isBackButtonActive);
        PhotoStudioSceneManager.ShowBackButton();
        TapEffect.GetTapEffect?.Active(true);
    }

    /// <summary>
    /// Leaving in the middle of a photograph skips ReturnHides, so quality, back key and tap effect
    /// are given back here.
    /// </summary>
    protected override void OnDestroy()
    {
        finest?.Dispose();
        stopBackKey?.Dispose();
        TapEffect.GetTapEffect?.Active(true);
    }

    void Take()
    {
        // Cleared before the outcome is known; otherwise the return to None would start another
        // photograph.
        Hub.SetScreenShot(false);
        if (Display.Current is not { } display)
        {
            Tell("画面がないため、撮影できません。");
            return;
        }
        display.CaptureNext().AsObservable().Subscribe(Develop).AddTo(this);
    }

    void Develop(Texture? picture)
    {
        finest?.Dispose();
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0315_photo_shutter);
        flash.Alpha = 1;
        flash.FadeTo(0, FlashSeconds);
        if (picture is not null && TrySave(picture))
        {
            // The dialog shows the picture, so it is disposed only when the subscription to the
            // dialog ends. On failure it is disposed at once.
            End(Dialog.Instance.AddPhotographDialog(picture, FilePath).Do(onDispose: picture.Dispose));
            return;
        }
        picture?.Dispose();
        Tell("写真を保存できませんでした。\n空き容量をご確認ください。");
    }

    bool TrySave(Texture picture)
    {
        // If X.png and X_2.png exist, the loop tries 2, then 3, and settles on X_3.png.
        var name = ScreenShotFilePath();
        // A second photograph within the same second gets a number.
        for (var i = 2; File.Exists(DataFolder.At(name)); i++)
            name = $"{Path.GetFileNameWithoutExtension(ScreenShotFilePath())}_{i}.png";
        try
        {
            using var file = picture.Image.Encode(SKEncodedImageFormat.Png, quality: 100);
            SafeFile.Write(DataFolder.At(name), file.Span);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The photograph {name} could not be written: {error.Message}");
            return false;
        }
        // Reached only after a successful write, so a failure leaves the name and path of the
        // previous photograph.
        FileName = name;
        FilePath = DataFolder.At(name);
        return true;
    }

    void Tell(string outcome) => End(Dialog.Instance.AddConfirmDialog("スクリーンショット", outcome, "O K"));

    /// <summary>Ends the photograph. The controls come back when the player has closed the notice.</summary>
    void End<T>(Observable<T> notice)
    {
        stopBackKey?.Dispose();
        notice.Subscribe(_ => CurrentMode = Mode.ReturnHides).AddTo(this);
    }
}
