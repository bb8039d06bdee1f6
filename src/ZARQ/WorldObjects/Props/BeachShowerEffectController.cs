using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Turns the water of the beach showers on and off with its object.</summary>
public class BeachShowerEffectController : SceneComponent
{
    public const string ON_TRIGGER = "On";
    public const string OFF_TRIGGER = "Off";

    [Authored]
    protected List<Animator> m_ShowerAnimators = [];

    protected override void OnEnabled() => Tell(ON_TRIGGER);

    protected override void OnDisabled() => Tell(OFF_TRIGGER);

    private void Tell(string trigger) => m_ShowerAnimators?.ForEach(shower => IfAlive(shower)?.SetTrigger(trigger));
}
