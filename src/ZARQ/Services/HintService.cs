using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.VFX;
using ZARQ.WorldObjects;

namespace ZARQ.Services;

/// <summary>Helps whoever waits: outlines, a glint, a look at where something belongs, a hand that shows it.</summary>
public class HintService : SerializedService
{
    public enum eInactivityHintType
    {
        NONE = 0,
        TAP_HINT = 1,
        CIRCLE_HINT = 2,
        VO_ONLY_HINT = 3,
        CUSTOM_TAP_HINT = 4,
    }

    public const float OUTLINE_FADE_IN_DURATION = 1;
    public const float OUTLINE_FADE_OUT_DURATION = 1;
    public const float OUTLINE_PULSE_PERIOD = 2;
    public const string GLINT_SHEEN_RATIO_KEY = "_ScreenRatio";
    public const float CAMERA_HINT_MIN_DISTANCE = 150;
    public const float CAMERA_HINT_DELAY_DURATION = 0.75f;
    public const float CAMERA_HINT_DURATION = 1;
    public const float CAMERA_HINT_COOLDOWN_DURATION = 60;
    public const float FLASH_HINT_ALPHA = 1;
    public const float FLASH_DURATION = 0.58f;
    public const float INACTIVITY_DURATION = 8;
    public const int LEAVING_ACTIVITY_HINT_THRESHOLD = 3;
    public const float LEAVING_ACTIVITY_HINT_SHAKE_DURATION = 1.5f;

    public static readonly Vector3 DEFAULT_INACTIVITY_HINT_POSITION = Vector3.Zero;
    public static readonly Vector3 LEAVING_ACTIVITY_HINT_SHAKE_STRENGTH = new(5, 5, 0);

    [Authored]
    protected Material m_OutlineFillMaterial;

    [Authored]
    protected Material m_OutlineMaskMaterial;

    [Authored]
    protected Material m_GlintMaterial;

    [Authored]
    protected Material m_WhiteFlashMaterial;

    [Authored]
    protected Curve m_WhiteFlashAnimation;

    /// <summary>The square of a distance.</summary>
    [Authored]
    protected float m_CameraHintThreshold = CAMERA_HINT_MIN_DISTANCE;

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Hint;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.Hint;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.Hint;

    /// <summary>From its start until the next may come.</summary>
    public bool IsPlayingCameraHint => false;

    public bool ShowCompassTargetVFX => true;

    public void InitializeOutlineEffect(OutlineEffect effect)
    {
    }

    public void EnableAreaWorldObjectHints(bool enable)
    {
    }

    public void OnCharacterStartMoving(Character character)
    {
    }

    public void OnCharacterStopMoving(Character character)
    {
    }

    public void OnGlintObjectVisible(GlintHintBehaviour glint)
    {
    }

    public void OnGlintObjectHidden(GlintHintBehaviour glint)
    {
    }

    public void ShowWhiteFlashHint(IReadOnlyList<Renderer> renderers, bool interruptInProgressFlashing, float flashDuration, float flashMaxAlpha)
    {
    }

    /// <summary>Shows where a picked-up thing belongs, if that is far off.</summary>
    public void TryTriggerCameraHint(WorldObject sender, eWorldObjectTag receiver)
    {
    }

    public void StartInactivityHint(eInactivityHintType type, Vector3 position, bool isWorldPosition, string voiceOver, Action callback, bool isTryingTriggerLeavingActivityHint, float inactivityDuration = INACTIVITY_DURATION)
    {
    }

    public void StopInactivityHint()
    {
    }

    public void ResetInactivityHintValues()
    {
    }
}
