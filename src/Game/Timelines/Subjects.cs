namespace Nerith.Timeline;

/// <summary>Finds the point at which eyes and cameras aim.</summary>
static class Subjects
{
    public static Transform FaceOrSelf(this Scenode subject) => (subject.FindBelow("Face") ?? subject).Transform;
}
