/*
 * Builds a gate at run time from the fields set in the scene. OnCreated adds the gate and its
 * screen, lets the subclass adjust the challenge and only then runs the base class. While enabled,
 * the view listens for the gate's result and calls the matching hook, which does nothing unless
 * overridden.
 */
using Engine.Objects;
using Roded.UI.Components;

namespace Roded.AgeGates.Legacy.Views;

/// <summary>A gate whose scene holds only buttons and texts in space; it makes the rest itself. Subclasses say what follows from the answer.</summary>
public abstract class AgeGateView : AgeGates.AgeGateView
{
    public UIButton CloseButton;

    public UIButton FullScreenCloseButton;

    /// <summary>The note that what comes next lies outside the game.</summary>
    public SceneObject LeavingNote;

    /// <summary>
    /// Read once, in OnCreated; a later change does not reach the gate.
    /// </summary>
    public int NumberOfFailsAllowed = 1;

    public abstract AgeGateChallengeType GetChallengeType();

    protected virtual void ConfigureChallenge()
    {
    }

    protected virtual void OnCancelled()
    {
    }

    protected virtual void OnFailed()
    {
    }

    protected virtual void OnSuccess()
    {
    }

    protected override void OnCreated()
    {
        AgeGate = SceneObject.AddComponent<AgeGate>();
        // Set before ConfigureChallenge, whose overrides look at AgeGate.Challenge and expect the
        // type that belongs to this view.
        AgeGate.ChallengeType = GetChallengeType();
        AgeGate.SetMaxRetryCount(NumberOfFailsAllowed);
        var screen = SceneObject.AddComponent<LegacyAgeGateViewUi>();
        (screen.CloseButton, screen.FullScreenCloseButton, screen.LeavingAppDisclaimer) = (CloseButton, FullScreenCloseButton, LeavingNote);
        ConfigureChallenge();
        base.OnCreated();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        AgeGate.ResultReceived += OnResultReceived;
    }

    protected override void OnDisabled()
    {
        // Pairs with OnEnabled, so a view that is enabled again hears each result once.
        AgeGate.ResultReceived -= OnResultReceived;
        base.OnDisabled();
    }

    private void OnResultReceived(AgeGateChallengeResult result)
    {
        switch (result)
        {
            case AgeGateChallengeResult.Cancelled:
                OnCancelled();
                break;
            case AgeGateChallengeResult.Failed:
                OnFailed();
                break;
            case AgeGateChallengeResult.Success:
                OnSuccess();
                break;
        }
    }
}
