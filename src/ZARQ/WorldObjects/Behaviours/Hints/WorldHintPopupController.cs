using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shows the sign of a world.</summary>
public class WorldHintPopupController : BaseHintPopupController
{
    [Serializable]
    public sealed class WorldContainer
    {
        public string m_WorldType = "NONE";
        public SceneObject m_Container;
    }

    [Authored]
    private string m_WorldType = "NONE";

    [Authored]
    private List<WorldContainer> m_WorldContainerList = [];

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_WorldContainerList.ForEach(container => container.m_Container.SetActive(container.m_WorldType == m_WorldType));
    }
}
