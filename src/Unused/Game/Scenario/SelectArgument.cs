using static Nerith.General.FacialDefine;

namespace Nerith.ADV;

/// <summary>An answer of a choice, with the character who gives it and her expression.</summary>
public sealed record SelectArgument(string Message = "", string Character = "", eFacialTags Tag = eFacialTags.Default);
