using Roded.Initialization;

namespace Roded.Tweening;

/// <summary>Makes tweens ready for the game.</summary>
public sealed class TweenInitializer : ModuleInitializer
{
    protected override void InitializeModule() => OnSuccess();

    protected override bool IsModuleInitialized() => true;
}
