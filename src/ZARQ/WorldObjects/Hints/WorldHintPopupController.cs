/*
 * Pairs the names of world types with scene objects, and holds the name of the one to show.
 */
using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shows the sign of a world.</summary>
public class WorldHintPopupController : BaseHintPopupController
{
    [Serializable]
    public class WorldContainer
    {
        /// <summary>
        /// Starts equal to the controller's own m_WorldType.
        /// </summary>
        public string m_WorldType = "NONE";
        public SceneObject m_Container;
    }

    [Authored]
    protected string m_WorldType = "NONE";

    [Authored]
    protected List<WorldContainer> m_WorldContainerList = [];
}
