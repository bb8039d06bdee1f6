using System.Threading;
using System.Threading.Tasks;
using Engine.Device;

namespace Engine.Tests.Device;

public class SecondStartTests : EngineTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Only_a_game_that_shows_itself_ends_a_second_start(bool isShown)
    {
        SecondStart.Listen();
        var second = Task.Run(static () => SecondStart.ShowFirst(App.Options.UserFolder), TestContext.Current.CancellationToken);
        if (isShown)
        {
            Assert.True(SpinWait.SpinUntil(SecondStart.TakeQuestion, 30_000));
        }
        else
        {
            // The first game is just closing.
            await Task.Delay(300, TestContext.Current.CancellationToken);
            SecondStart.Stop();
        }
        Assert.Equal(isShown, await second);
    }
}
