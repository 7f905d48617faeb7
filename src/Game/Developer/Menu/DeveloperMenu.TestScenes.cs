/*
 * Lists the menu entries that take the game to a scene for trying something out. All but the last
 * change to a test scene; the last shows a server choice and then goes back to the first scene.
 */
using static Nerith.General.LevelManager;

namespace Nerith.Developer;

public sealed partial class DeveloperMenu
{
    public static IReadOnlyList<Tool> TestScenes { get; } =
    [
        Scene("Stories", SceneType.EventConfirm), Scene("Motions", SceneType.MotionTest),
        Scene("Effects", SceneType.EffectTest),
        Scene("Battles and shows", SceneType.Test), Scene("Card stills", SceneType.SkeletalTest),
        Scene("Presentations", SceneType.CardDirectionTest), Scene("Guide", SceneType.GuideTest),
        Scene("Stage places", SceneType.StageOffset), Scene("Network", SceneType.NetworkTest),
        new("Server…", static () => General.Dialog.Instance.AddHostSelectDialog("サーバー選択")
            .Subscribe(static _ => LevelManager.Instance.ResetToFirstScene()))
    ];

    /// <summary>
    /// The scene changes when the entry is chosen, not while the list is built.
    /// </summary>
    static Tool Scene(string name, SceneType scene) => new(name, () => LevelManager.Instance.ChangeTo(scene));
}
