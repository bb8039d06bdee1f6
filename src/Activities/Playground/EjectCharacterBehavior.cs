using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.EditorTools;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Throws the pup off the thing it was riding on.</summary>
[EndsActivity]
public sealed class EjectCharacterBehavior : WorldObjectBehavior, ISpeaker
{
    private const string LAUGHTER_VO = "KESTAN_REACTIONS_LAUGHTER_RANDOM";

    // In seconds.
    private const float FLIP_DELAY = 1.5f;
    private const float FLIP_TIME = 0.5f;

    [Authored]
    private string m_EndCharacterState = nameof(eCharacterStateID.IDLE);

    [Authored, Needed]
    private BoostPadBehaviour m_BoostPadBehavior;

    /// <summary>How fast the ride turns without a pup.</summary>
    [Authored]
    private float m_NormalSpeed = 1;

    private Tween m_FlipCharacter;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_BoostPadBehavior.Initialize(context);
        m_BoostPadBehavior.PlayBoostPadSFX = false;
    }

    public override void Dispose()
    {
        base.Dispose();
        m_FlipCharacter?.Kill(complete: true);
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Pup is not { } character)
        {
            return;
        }
        character.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(
            SharedRandom.Value >= 0.5f ? eAnimationEvent.EJECTED_MERRY : eAnimationEvent.SLIDING_RANDOM_END);
        TurnRound(character);
        character.Carried.GiveBack(CurrentWorldObject, m_EndCharacterState);
        m_BoostPadBehavior.TriggerBehavior();
        VOController.PlayVoiceOver(LAUGHTER_VO);
        SandboxActivityGameEvent.SendEvent(CurrentWorldObject.WorldObjectData, SandboxActivityGameEvent.eSandboxActivityStatus.ENDED,
            SandboxActivityGameEvent.eCompleteDetail.NONE, popupEnabled: false, forceEnd: false, percentScore: 0);
        if (Context.GetBehaviour<SpinningBehavior>() is { } spinning)
        {
            spinning.SetRotationSpeed(m_NormalSpeed);
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        CurrentWorldObject.ForceEndCurrentState();
    }

    // The pup flies backwards and turns in the air.
    private void TurnRound(Character character)
    {
        var visual = character.AssetVisual.Transform;
        character.Transform.Rotation = Quaternion.Look(-visual.Forward, Vector3.Up);
        visual.LocalEuler = new Vector3(0, 180, 0);
        m_FlipCharacter = visual.TweenLocalRotation(Vector3.Zero, FLIP_TIME).WithDelay(FLIP_DELAY);
    }
}
