/*
 * Gives inspector code objects for its using blocks that change nothing on screen. The scopes here
 * leave the disposable of their base class unset, so leaving a block has no effect.
 */
namespace Nerith;

public static partial class EditorWrap
{
    /// <summary>A part of an inspector that ends with its block.</summary>
    public abstract class Scope : IDisposable
    {
        protected IDisposable? disposable;

        public void Dispose()
        {
            disposable?.Dispose();
            // Cleared so that a second Dispose does nothing.
            disposable = null;
        }
    }

    public sealed class ColorScope(Color background) : IDisposable
    {
        public void Dispose() => _ = background;
    }

    public sealed class DisabledGroupScope : Scope
    {
        public DisabledGroupScope(bool disabled) => _ = disabled;
    }

    public sealed class HorizontalScope : Scope;

    public sealed class IndentLevelScope : Scope
    {
        public IndentLevelScope(int increment = 1) => _ = increment;
    }

    public sealed class ScrollViewScope(Vector2 position) : Scope
    {
        /// <summary>
        /// Stays at the position passed in, as nothing here scrolls.
        /// </summary>
        public Vector2 scrollPosition { get; private set; } = position;
    }
}
