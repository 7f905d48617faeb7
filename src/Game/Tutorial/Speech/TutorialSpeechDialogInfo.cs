namespace Nerith.General;

/// <summary>A speech bubble: a face, a text, and a mark that tells that more follows.</summary>
public sealed class TutorialSpeechDialogInfo : Component
{
    public enum TutorialTalkCharacter { None = -1, GuideA, GuideB, MAX }

    /// <summary>One for each <see cref="TutorialTalkCharacter"/>.</summary>
    [Authored] readonly List<Scenode> faceImages = [];
    [Authored] readonly Text text = null!;
    [Authored] readonly Scenode goOn = null!;

    public void Set(TutorialTalkCharacter chara, string input, bool goesOn = true)
    {
        text.Value = input;
        goOn.ActiveSelf = goesOn;
        SetFaceImage(chara);
    }

    public void SetFaceImage(TutorialTalkCharacter chara)
    {
        foreach (var (index, face) in faceImages.Index())
            face.ActiveSelf = index == (int)chara;
    }
}
