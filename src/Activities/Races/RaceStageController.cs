using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Sets the stage for a race from its first state to its last: the cameras, the display, and a pup that can't be changed.</summary>
public sealed class RaceStageController : WorldObjectBaseController
{
    /// <summary>By their names; in all others the town goes on as usual.</summary>
    [Authored]
    private List<string> m_States = [];

    [Authored]
    private CameraZone m_Cameras;

    /// <summary>The cameras run only in these.</summary>
    [Authored]
    private List<string> m_FilmedStates = [];

    private bool m_IsOn;

    protected internal override bool NeedsUpdates => false;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        IfAlive(m_Cameras)?.Initialize();
    }

    public override void Dispose()
    {
        Set(false);
        base.Dispose();
    }

    protected override void OnStateBegin(string state)
    {
        base.OnStateBegin(state);
        Set(m_States.Contains(state));
        if (Alive(m_Cameras) && m_Cameras.IsEnabled != m_FilmedStates.Contains(state))
        {
            m_Cameras.SetEnabled(!m_Cameras.IsEnabled);
        }
    }

    private void Set(bool isOn)
    {
        if (isOn == m_IsOn)
        {
            return;
        }
        m_IsOn = isOn;
        if (isOn)
        {
            Locator.Get<UIService>()?.ClearFor(this);
            Locator.Get<CharacterService>()?.SwappingOff.Take(this);
            Locator.Get<SandboxAreaService>()?.AutoHandlingOff.Take(this);
        }
        else
        {
            Locator.Get<UIService>()?.GiveBack(this);
            Locator.Get<CharacterService>()?.SwappingOff.GiveBack(this);
            Locator.Get<SandboxAreaService>()?.AutoHandlingOff.GiveBack(this);
        }
    }
}
