using Nerith.UI;

namespace Nerith.Photo;

/// <summary>Names the heroine under the mouse, who can be tapped, and stands above her head.</summary>
public sealed class PhotoNameTag : PhotoBase, ILateUpdate
{
    /// <summary>Metres from her face to where the tag stands.</summary>
    const float AboveFace = 0.26f;

    [Authored] readonly Photo3DOperate operate = null!;
    [Authored] readonly Quadnode tag = null!;
    [Authored] readonly TextEx nameText = null!;

    public void LateUpdate()
    {
        tag.Node.ActiveSelf = Input.Primary is { IsDown: false } mouse && mouse.Over == operate.Node
            && operate.HeroineAt(mouse.Position) is { } order && order != Cache.SelectCharaButtonOrder && ShowName(order);
    }

    bool ShowName(int order)
    {
        if (Cache is not { CurrentCamera: { } camera } || Cache.CharaModelDatas[order].Face is not { } face
            || Data.CharacterDatas[order].Character is not { } character)
            return false;
        nameText.Value = HeroineUtility.GetPersonalName(character.HeroineId);
        var place = camera.WorldToScreen(face.Position + new Vector3(0, AboveFace, 0));
        tag.Position = Node.Above<Canvas>()!.ToWorld(place.AsVector2());
        return true;
    }
}
