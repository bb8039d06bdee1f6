using ZARQ.Services;
using ZARQ.Services.Core;

namespace ZARQ.Ftux;

/// <summary>Waits until the speed of the device has been measured: for a second the town lies there like the first picture of the film that follows.</summary>
public sealed class FtuxBenchmarkState : FtuxState
{
    public override void OnBegin()
    {
        base.OnBegin();
        SetTouches(false);
        Locator.Get<UIService>()?.ClearFor(this);
        AtEnd(() => Locator.Get<UIService>()?.GiveBack(this));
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
