using Engine.Drawing;
using Engine.Objects;
using ZARQ.Services.Core;

namespace ZARQ.WorldObjects;

/// <summary>Changes from how far away shadows are drawn.</summary>
public class QualitySettingsBehaviour : PassingChangeBehavior
{
    public const float DEFAULT_SHADOW_DISTANCE = 20;

    [Authored]
    protected bool _resetToDefaultShadowDistance;

    [Authored]
    protected float _shadowDistance = DEFAULT_SHADOW_DISTANCE;

    [Authored]
    protected bool _triggerHighEndOnly;

    private float _defaultShadowDistance;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        _defaultShadowDistance = SunLight.ShadowDistance;
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (!_triggerHighEndOnly || !BenchmarkService.IsLowTierDevice)
        {
            SetChanged(!_resetToDefaultShadowDistance);
            SunLight.ShadowDistance = _resetToDefaultShadowDistance ? _defaultShadowDistance : _shadowDistance;
        }
    }

    protected override void PutBack() => SunLight.ShadowDistance = _defaultShadowDistance;
}
