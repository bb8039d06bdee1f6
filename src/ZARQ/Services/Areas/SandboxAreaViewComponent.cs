using System;
using Roded.Flow;

namespace ZARQ.GameScene;

/// <summary>Tells the town's areas when the town comes to the front and when something covers it.</summary>
public sealed class SandboxAreaViewComponent : ViewComponent
{
    public Action OnSandboxFocusGain { get; set; }

    public Action OnSandboxFocusLost { get; set; }

    public override void OnFocusGain()
    {
        base.OnFocusGain();
        OnSandboxFocusGain?.Invoke();
    }

    public override void OnFocusLost()
    {
        base.OnFocusLost();
        OnSandboxFocusLost?.Invoke();
    }
}
