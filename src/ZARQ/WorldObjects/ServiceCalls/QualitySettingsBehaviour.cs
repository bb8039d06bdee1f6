using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Changes how far away things still cast shadows.</summary>
public class QualitySettingsBehaviour : WorldObjectBehavior
{
    public const float DEFAULT_SHADOW_DISTANCE = 20;

    [Authored]
    protected bool _resetToDefaultShadowDistance;

    [Authored]
    protected float _shadowDistance = DEFAULT_SHADOW_DISTANCE;

    [Authored]
    protected bool _triggerHighEndOnly;
}
