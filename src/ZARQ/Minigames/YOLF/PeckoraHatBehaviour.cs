using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.YOLF;

/// <summary>Shows one of several hats, another one each time.</summary>
public sealed class PeckoraHatBehaviour : WorldObjectBehavior
{
    [Authored]
    private List<SceneObject> m_HatObjects = [];

    /// <summary>On her head.</summary>
    [Authored, Needed]
    private Transform m_HatSeat;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_HatObjects.ForEach(static hat => hat.SetActive(false));
        if (m_HatObjects.GetRandomValue(null) is { } chosen && Alive(chosen))
        {
            chosen.Transform.SetParent(m_HatSeat, keepWorldPose: false);
            chosen.SetActive(true);
        }
    }
}
