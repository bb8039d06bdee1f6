using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Lifts a thing out of the world into the display, where it stands on the same spot, and lets it fly to a meter.</summary>
public abstract class BaseTreatToMeter : WorldObjectBehavior
{
    public const float WORLD_TO_UI_SCALE = 100;

    [Authored]
    protected bool _triggerOnActivate = true;

    /// <summary>Ways to the meter, one of which is drawn for each flight.</summary>
    [Authored]
    protected PathLerp[] m_PathsToMeter = [];

    [Authored]
    protected SoundClip[] m_TreatToMeterSFX = [];

    [Authored]
    protected List<WorldToAudioClipList> m_TreatToMeterSFXWorldOverrides = [];

    protected List<SoundClip> m_AudioClipOverrides;

    protected PathLerp m_CurrentPath;

    [AliveOrNull]
    protected abstract TrailRenderer TrailRenderer { get; }

    [AliveOrNull]
    protected abstract ParticleEmitter TrailParticles { get; }

    /// <summary>What flies.</summary>
    [AliveOrNull]
    protected abstract Transform ToMove { get; }

    protected virtual float WorldToUIScale => WORLD_TO_UI_SCALE;

    /// <summary>It has landed and counts.</summary>
    protected abstract void OnTreatReachedMeter();

    /// <summary>The one through which the thing is seen.</summary>
    [AliveOrNull]
    protected abstract Camera GetMainCamera();

    /// <summary>Where it lands, in the space of the display.</summary>
    protected abstract Vector3 GetTreatTarget();

    protected virtual void OnPostTrigger()
    {
    }

    protected virtual void PlaySFX()
    {
    }

    /// <summary>What its way follows at the end, should the meter move.</summary>
    [AliveOrNull]
    protected virtual Transform UITarget => null;
}
