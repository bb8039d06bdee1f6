using System;
using System.Collections.Generic;
using Engine.Device;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.WorldObjects;

namespace ZARQ.Debugging;

/// <summary>For people who make a thing: sets any of its states with a key. Not in released games.</summary>
public sealed class KeyPressStateChange : SceneComponent
{
    [Authored]
    private WorldObject m_WorldObject;

    [Authored]
    private List<KeyToState> m_KeyToStates = [];

    [Serializable]
    public class KeyToState
    {
        [Authored]
        private Key m_KeyCode;

        [Authored]
        private WorldObjectState m_State;

        public Key KeyCode => m_KeyCode;

        public WorldObjectState State => m_State;
    }

    protected override void OnCreated()
    {
        if (!Alive(m_WorldObject) || m_KeyToStates.Count == 0 || !BuildInfo.IsDevelopmentBuild)
        {
            DestroyNow(this);
        }
    }

    protected override void OnFrame()
    {
        foreach (var entry in m_KeyToStates)
        {
            if (Input.WasPressed(entry.KeyCode))
            {
                m_WorldObject.Context.SetState(entry.State);
            }
        }
    }
}
