using System.Runtime.CompilerServices;

namespace Nerith.Game.Tests;

/// <summary>The tests open every template, also those whose types no screen of the game needs.</summary>
static class UnusedTemplates
{
    [ModuleInitializer]
    internal static void Load() => UnusedTypes.Load();
}
