/*
 * Holds groups of scene objects to choose from, with the settings for duplicates and for a reset.
 */
using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shows one thing of each group, chosen anew each time.</summary>
public class ObjectListRandomToggleBehaviour : WorldObjectBehavior
{
    [Serializable]
    public class ObjectGroup
    {
        public List<SceneObject> m_Objects = [];
    }

    [Authored]
    protected bool m_PreventDuplication;

    /// <summary>
    /// Has its own value beside m_PreventDuplication, so switching that flag leaves the limit as it
    /// is.
    /// </summary>
    [Authored]
    protected int m_MaxDuplicatesAllowed = 3;

    [Authored]
    protected bool m_ResetOnDeactivate = true;

    [Authored]
    protected List<ObjectGroup> m_ObjectGroups = [];
}
