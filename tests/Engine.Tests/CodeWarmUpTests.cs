namespace Engine.Tests;

public class CodeWarmUpTests
{
    [Fact]
    public void All_code_of_the_engine_can_be_made_ready_before_it_runs()
        => Assert.InRange(CodeWarmUp.Run([typeof(App).Assembly]), 3000, int.MaxValue);
}
