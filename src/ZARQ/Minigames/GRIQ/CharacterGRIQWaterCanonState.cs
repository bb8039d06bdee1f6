using Engine.Motion;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.Minigames.GRIQ;

/// <summary>The cannon is out, from the first whale to the last. When water comes out of it is up to the player.</summary>
public sealed class CharacterGRIQWaterCanonState : WaterCanonState
{
    private const string FIRE_BACKPACK_RATIO = "FireBackpackRatio";
    private const int BACKPACK_LAYER = 2;

    /// <summary>Shows how hard the cannon works, if it can.</summary>
    [Authored]
    private Animator m_Animator;

    public bool IsBackpackDeployed { get; private set; }

    protected override string CloseSound => "ZARQ_Spec_GearpodOut";

    public void DeployBackpack()
    {
        IsBackpackDeployed = true;
        IfAlive(m_Animator)?.SetLayerWeight(BACKPACK_LAYER, 1);
        Deploy();
    }

    public override void Stop()
    {
        IsBackpackDeployed = false;
        SetFireBackpackRatio(0);
        base.Stop();
    }

    public void SetFireBackpackRatio(float ratio) => IfAlive(m_Animator)?.SetFloat(FIRE_BACKPACK_RATIO, ratio);

    protected override void OnClosed()
    {
        IfAlive(m_Animator)?.SetLayerWeight(BACKPACK_LAYER, 0);
        base.OnClosed();
    }
}
