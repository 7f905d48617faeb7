namespace Nerith.General;

/// <summary>A page of an explanation.</summary>
/// <param name="Picture">The number of its picture; 0 or less for none.</param>
public sealed record TutorialPage(string Title, string Text, int Picture = 0);
