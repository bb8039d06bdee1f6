using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Ftux;

namespace ZARQ.WorldObjects;

/// <summary>Hides things until the first lesson is done.</summary>
public class OnFtuxBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_DisableVisualsOnFtux;

    [Authored]
    protected List<SceneObject> m_ObjectsVisuals = [];

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_DisableVisualsOnFtux)
        {
            var isDone = Lessons.IsDone(eFtuxType.HARBOR_VALE);
            m_ObjectsVisuals.ForEach(visual => IfAlive(visual)?.SetActive(isDone));
        }
    }
}
