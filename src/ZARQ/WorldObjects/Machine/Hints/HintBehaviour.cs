using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Hears when the hints of the area go on and off.</summary>
public abstract class HintBehaviour : WorldObjectBehavior
{
    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        GameEventDispatcher.AddEventHandler<SandboxHintGameEvent>(OnHintsSwitched);
    }

    public override void DeactivateBehavior()
    {
        StopListening();
        base.DeactivateBehavior();
    }

    public override void OnCancel()
    {
        StopListening();
        base.OnCancel();
    }

    public override void Dispose()
    {
        StopListening();
        base.Dispose();
    }

    public virtual void EnableHint()
    {
    }

    public virtual void DisableHint()
    {
    }

    private void StopListening() => GameEventDispatcher.RemoveEventHandler<SandboxHintGameEvent>(OnHintsSwitched);

    private void OnHintsSwitched(SandboxHintGameEvent switched)
    {
        if (switched.IsHintEnabled)
        {
            EnableHint();
        }
        else
        {
            DisableHint();
        }
    }
}
