using ZARQ.StateMachines;

namespace ZARQ.Minigames.GRIQ;

/// <summary>Takes one whale after the other through her bath.</summary>
public sealed class GRIQGameplayContext : MachineContext
{
    public GRIQMinigameContext GRIQMinigameContext { get; set; }

    public override void Dispose()
    {
        base.Dispose();
        GRIQMinigameContext = null;
    }
}
