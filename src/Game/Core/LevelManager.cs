namespace Nerith.General;

/// <summary>Changes from scene to scene.</summary>
public sealed class LevelManager
{
    public enum SceneType
    {
        Title, Main, Battle, Communicate, ADVScenario, Lesson, Date, Gacha, PhotoStudio, EventConfirm, DressRoom, Promotion,
        Formation, Download, SkeletalTest, CardDirectionTest, EffectTest, Quest, Test
    }

    public static LevelManager Instance { get; } = new();

    public SceneType CurrentSceneType => SceneType.Title;

    /// <summary>Ends whatever goes on and begins anew at the title.</summary>
    public void ResetToFirstScene() => NotBuilt.Yet("the return to the title");
}
