using Engine.Objects;
using ZARQ.Characters;
using ZARQ.StateMachines;

namespace ZARQ.TrailPack.Character;

/// <summary>Leads the bikers from one thing to the next.</summary>
public class ZQJActivityContext : MachineContext
{
    private ZQJActivityController m_Controller;

    [AliveOrNull]
    public ZQJActivityController Controller => IfAlive(m_Controller);

    public void Setup(ZQJActivityController controller) => m_Controller = controller;
}
