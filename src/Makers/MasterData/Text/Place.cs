namespace Nerith.Makers.MasterData.Text;

/// <summary>A line of an authored file.</summary>
sealed record Place(string File, int Line)
{
    public override string ToString() => $"{File}:{Line}";
}
