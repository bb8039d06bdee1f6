using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Hears when the hints of the area go on and off.</summary>
public abstract class HintBehaviour : WorldObjectBehavior
{
    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        Hear<SandboxHintGameEvent>(OnHintsSwitched);
    }

    public virtual void EnableHint()
    {
    }

    public virtual void DisableHint()
    {
    }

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
