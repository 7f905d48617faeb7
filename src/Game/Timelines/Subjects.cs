namespace Nerith.Timeline;

/// <summary>What eyes and cameras aim at.</summary>
static class Subjects
{
    public static Transform FaceOrSelf(this Scenode subject) => (subject.FindBelow("Face") ?? subject).Transform;
}
