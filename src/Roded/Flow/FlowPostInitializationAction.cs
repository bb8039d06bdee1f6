using Engine.Objects;
using Roded.Initialization;

namespace Roded.Flow;

/// <summary>Shows the first view when the game has started.</summary>
public sealed class FlowPostInitializationAction : ScriptableAction
{
    public override void Invoke() => FlowManager.Existing?.LaunchFromScene(Scenes.Active);
}
