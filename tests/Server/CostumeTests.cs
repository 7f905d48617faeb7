using Nerith.Api.Heroine;

namespace Nerith.Server.Tests;

public sealed class CostumeTests : IDisposable
{
    const string Path = "heroine/costume";
    const int Owned = 49, PiecesOnly = 41;

    readonly Testbed server = new();
    readonly Device device;

    public CostumeTests() => device = server.NewPlayer(static player =>
    {
        player.Give(General.eRewardTypes.Character, Owned, 1);
        player.Characters.Add(new() { CharacterId = PiecesOnly, Fragment = 10 });
    });

    List<int> Worn => device.Read(static player => player.Heroines.Select(static heroine => heroine.DispUserCharacterId).Order().ToList());

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_costume_changes_its_own_heroine_only()
    {
        var answer = device.Call<ResponseCostume>(Path, new RequestCostume { CharacterId = Owned });
        var heroine = Assert.Single(answer.TUserHeroineInventoryList);
        Assert.Equal((1, Owned), (heroine.HeroineId, heroine.DispUserCharacterId));
        Assert.Equal([2, 3, 7, Owned], Worn);
    }

    [Theory]
    [InlineData(PiecesOnly)]
    [InlineData(50)]   // of a heroine whom the player has
    [InlineData(8)]    // of one whom the player has not
    [InlineData(0)]
    public void What_is_not_owned_cannot_be_worn(int characterId)
    {
        Assert.Contains("所持していない", device.Refusal(Path, new RequestCostume { CharacterId = characterId })!.Message);
        Assert.Equal([1, 2, 3, 7], Worn);
    }
}
