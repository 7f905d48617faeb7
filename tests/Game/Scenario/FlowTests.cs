namespace Nerith.Game.Tests;

public class FlowTests
{
    [Fact]
    public async Task A_script_without_an_end_ends()
    {
        await using var player = await Story.Play("SET_PARAM | FLASH | $a$ | 1");
        await player.WaitForEnd();
        Assert.Equal("1", Story.Host.FlashVariable.Get("$a$"));
    }
}
