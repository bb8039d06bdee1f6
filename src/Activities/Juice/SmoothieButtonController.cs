using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A button in the ground that starts the mixer when a pup steps on it, even with a single fruit.</summary>
public class SmoothieButtonController : WorldObjectBaseController
{
    /// <summary>The looks of the button.</summary>
    public enum eButtonState
    {
        NONE = 0,
        DISABLED = 1,
        ENABLED = 2,
        ENABLED_FLASHING = 3,
        PRESSED = 4,
    }

    private const string LOOK = "ButtonState";

    [Authored, Needed]
    private ZoneDetectionReceiver m_ZoneDetectionReceiver;

    /// <summary>Covers it while there is nothing to mix: nobody is sent there then.</summary>
    [Authored]
    private SceneObject m_TouchNavigationBlocker;

    [Authored, Needed]
    private SmoothieMixerController m_MixerController;

    private eButtonState m_ButtonState = eButtonState.DISABLED;
    private bool m_IsCharacterInZone;

    public eButtonState ButtonState => m_ButtonState;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_ZoneDetectionReceiver.OnZoneEnteredCallback += OnEntered;
        m_ZoneDetectionReceiver.OnZoneUpdateCallback += OnInside;
        m_ZoneDetectionReceiver.OnZoneExitedCallback += OnExited;
        AtEnd(StopListening);
        UpdateState();
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        UpdateState();
    }

    private void StopListening()
    {
        m_ZoneDetectionReceiver.OnZoneEnteredCallback -= OnEntered;
        m_ZoneDetectionReceiver.OnZoneUpdateCallback -= OnInside;
        m_ZoneDetectionReceiver.OnZoneExitedCallback -= OnExited;
    }

    private void OnEntered(ZoneDetectionReceiver receiver, Vector3 place)
    {
        m_IsCharacterInZone = true;
        m_MixerController.TryStartBlending();
    }

    private void OnInside(ZoneDetectionReceiver receiver, Vector3 place) => m_IsCharacterInZone = true;

    private void OnExited(ZoneDetectionReceiver receiver) => m_IsCharacterInZone = false;

    private void UpdateState()
    {
        var state = !m_MixerController.IsFirstFruitFilled && !m_MixerController.IsSecondFruitFilled ? eButtonState.DISABLED
            : m_IsCharacterInZone ? eButtonState.PRESSED
            : m_MixerController is { IsFirstFruitFilled: true, IsSecondFruitFilled: true } ? eButtonState.ENABLED_FLASHING
            : eButtonState.ENABLED;
        if (state == eButtonState.ENABLED_FLASHING && m_ButtonState != eButtonState.ENABLED_FLASHING)
        {
            SFX.Play("ZARQ_Smoothie_ButtonReady");
        }
        m_ButtonState = state;
        IfAlive(m_TouchNavigationBlocker)?.SetActive(state is not (eButtonState.ENABLED or eButtonState.ENABLED_FLASHING));
        WorldObject?.GetController<AnimationController>()?.SetInt(LOOK, (int)state);
    }
}
