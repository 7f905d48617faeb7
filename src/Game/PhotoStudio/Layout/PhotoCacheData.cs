using Nerith.Motion;
using static Nerith.General.FacialDefine;

namespace Nerith.Photo;

/// <summary>The current state of the studio: selection, open window, loaded models. None of it is saved.</summary>
public sealed class PhotoCacheData
{
    /// <summary>Which window is open.</summary>
    public enum SelectMode { None, Costume, FaceMotion, BodyMotion, Frame, SaveLoad, Config, Stage, Weather, Effect }

    /// <summary>What a drag moves.</summary>
    public enum OperateTarget { None, Camera, Chara }

    public enum OperateMode { None, Rotate, Translation, Scaling }

    /// <summary>The selected slot; -1 for none.</summary>
    public int SelectCharaButtonOrder { get; set; } = -1;

    /// <summary>The camera through which the studio is seen.</summary>
    public Camera? CurrentCamera { get => field.Alive(); set; }

    public SelectMode CurrentSelectMode { get; private set; }

    public int CostumeSelectCharacterID { get; set; } = -1;

    /// <summary>What is loaded for each slot.</summary>
    public List<PhotoCharaModelData> CharaModelDatas { get; } = [];

    public PhotoStageModelData StageModelData { get; } = new();

    /// <summary>The player wants a picture to be taken.</summary>
    public bool IsScreenShot { get; set; }

    public OperateTarget Operate3DTarget { get; set; }

    public OperateMode CurrentOperateMode { get; set; }

    /// <summary>The chosen save slot, from 0 on.</summary>
    public int SaveSlotOrder { get; set; }

    public bool IsSelectMode => CurrentSelectMode != SelectMode.None;

    public bool IsDisplayed(SelectMode window) => CurrentSelectMode == window;

    /// <summary>
    /// Notes that a window was opened or closed. Closing one that isn't the current window has no effect.
    /// </summary>
    public void SetDisplayed(SelectMode window, bool isOpen)
    {
        if (isOpen)
            CurrentSelectMode = window;
        else if (CurrentSelectMode == window)
            CurrentSelectMode = SelectMode.None;
    }
}

public enum LoadStatus { None, Loading, Loaded, UnLoading }

/// <summary>What is loaded for one slot.</summary>
public sealed class PhotoCharaModelData
{
    public int ArmorViewID { get; set; } = -1;
    public LoadStatus LoadModelStatus { get; set; }

    /// <summary>The slot's own place; the model and its camera stand there.</summary>
    public Scenode? CharaRootObject { get => field.Alive(); set; }

    public Scenode? CharaModelObject { get => field.Alive(); set; }

    /// <summary>The point of the heroine's face on which the lens focuses.</summary>
    public Transform? Face { get => field.Alive(); set; }

    public CharaCamera? CharaCamera { get => field.Alive(); set; }

    public eFacialTags FaceAnimationID { get; set; } = (eFacialTags)(-1);
    public LoadStatus LoadFaceAnimStatus { get; set; }
    public AnimationClip? FaceAnimationClip { get; set; }

    public int BodyAnimationID { get; set; } = -1;
    public LoadStatus LoadBodyAnimStatus { get; set; }
    public AnimationClip? BodyAnimationClip { get; set; }

    public SimpleAnimatorController? Animation { get => field.Alive(); set; }
}

/// <summary>What is loaded of the stage and the sky.</summary>
public sealed class PhotoStageModelData
{
    public int StageID { get; set; } = -1;
    public LoadStatus LoadModelStatus { get; set; }
    public Scene? StageModelObject { get; set; }

    public int WeatherID { get; set; } = -1;
    public LoadStatus LoadWeatherStatus { get; set; }
    public Scenode? WeatherModelObject { get => field.Alive(); set; }
}
