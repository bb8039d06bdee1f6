using ZARQ.Services;
using ZARQ.Services.Core;

namespace ZARQ.Ftux;

/// <summary>Waits until the speed of the device has been measured.</summary>
public sealed class FtuxBenchmarkState : FtuxState
{
    public override void OnBegin()
    {
        base.OnBegin();
        if (Locator.Get<BenchmarkService>() is { IsBenchmarkComplete: false } benchmark)
        {
            benchmark.StartBenchmark(OnEnd);
        }
        else
        {
            OnEnd();
        }
    }
}
