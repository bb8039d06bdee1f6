using ZARQ.Characters;

namespace ZARQ.Minigames.QELT;

/// <summary>Says what she thinks of it, unless somebody is speaking.</summary>
public sealed class LookAtCowState : CharacterState
{
    private const string Found = "QELT_LIRRA_SPOT_SUCCESSFUL_KESTAN_RANDOM";

    public override void OnBegin()
    {
        base.OnBegin();
        VOController.TryPlayVoiceOver(Found);
        OnLookAtCowComplete();
    }

    private void OnLookAtCowComplete()
    {
        GetController<LirraLookAtController>()?.SetTarget(null);
        OnEnd();
    }
}
