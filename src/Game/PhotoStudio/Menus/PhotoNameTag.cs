using Nerith.UI;

namespace Nerith.Photo;

/// <summary>Shows above the heroine under the mouse who she is. A tap selects her.</summary>
public sealed class PhotoNameTag : PhotoBase, ILateUpdate
{
    /// <summary>Metres from the heroine's face to where the tag stands.</summary>
    const float AboveFace = 0.26f;

    [Authored] readonly Photo3DOperate operate = null!;
    [Authored] readonly Quadnode tag = null!;
    [Authored] readonly TextEx nameText = null!;

    public void LateUpdate()
    {
        var order = SlotUnderMouse();
        var face = order is null ? null : Cache.CharaModelDatas[order.Value].Face;
        var character = order is null ? null : Data.CharacterDatas[order.Value].Character;
        var isShown = face is not null && character is not null;
        tag.Node.ActiveSelf = isShown;
        if (isShown)
            ShowName(character!.HeroineId, face!.Position);
    }

    /// <summary>The slot of the heroine under the mouse; null for none, and for the one who is selected already.</summary>
    int? SlotUnderMouse()
    {
        var mouse = Input.Primary;
        if (mouse.IsDown || mouse.Over != operate.Node)
            return null;
        var order = operate.HeroineAt(mouse.Position);
        return order == Cache.SelectCharaButtonOrder ? null : order;
    }

    void ShowName(int heroineId, Vector3 face)
    {
        nameText.Value = HeroineUtility.GetPersonalName(heroineId);
        var position = Cache.CurrentCamera!.WorldToScreen(face + new Vector3(0, AboveFace, 0));
        tag.Position = Node.Above<Canvas>()!.ToWorld(position.AsVector2());
    }
}
