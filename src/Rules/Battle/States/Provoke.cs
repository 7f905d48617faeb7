namespace Nerith.Battle;

/// <summary>
/// A mark that the enemies' chooser looks for: with this chance, an attack on one goes to its holder.
/// </summary>
public sealed class Provoke(ICharacterStatus parent, int turn, int rate)
    : State(parent, new EndOfTurn(turn)), ISingleState<Provoke>
{
    public override StateType Type => StateType.Provoke;
    public int Rate => rate;

    public bool CanOverride(Provoke existing) => Outlasts(existing);

    protected override IViewCommand OnStateBeginCore() => ViewCommand.Null;
}
