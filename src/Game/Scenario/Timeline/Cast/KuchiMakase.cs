/*
 * Steps a chat's mouth through the characters of its text, or through random vowels, on a timer
 * that FacialController restarts with each new chat.
 */
using Nerith.Motion;

namespace Nerith.Scenario;

/// <summary>The automatic mouth movements of timeline scenes, including chats.</summary>
public sealed class KuchiMakase : KuchiMakaseBase
{
    float chatTime;
    int chatIdx;

    public override void ResetChat()
    {
        chatTime = 0;
        chatIdx = 0;
    }

    public override bool UpdateChat(FacialControllerBase controller, string text, bool repeat)
    {
        if (controller.Animator is null)
            return false;
        controller.SetLayerWeight(FacialControllerBase.AnimatorLayer.ANIMATION_LAYER_MOUTH, 1);
        chatTime += Time.Delta;
        if (chatTime < AnimationFlame)
            return true;
        // Tested only after the wait, so the last new shape is held before false ends the chat.
        if (text != "" && !repeat && chatIdx >= text.Length)
            return false;
        var isNew = text == ""
            ? Shape(controller, Random.Shared.Next(FacialControllerBase.MOUTH_ID_A, FacialControllerBase.MOUTH_ID_O + 1))
            : Shape(controller, text[chatIdx++ % text.Length]);
        // Otherwise the time stays past the limit, and the next call tries another shape without
        // waiting.
        if (isNew)
            chatTime = 0;
        return true;
    }
}
