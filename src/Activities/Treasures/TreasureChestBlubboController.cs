using System;
using Engine.Objects;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>Blubbo lives in the chest. He pops out, salutes, and shuts himself in again.</summary>
public class TreasureChestBlubboController : TreasureChestSurpriseController, ISpeaker
{
    /// <summary>The state of his moves at whose end he is back in the chest.</summary>
    private const string END_ANIM_CALLBACK = "PopIn";

    private const string START_ANIM_TRIGGER = "Salute";

    [Authored, Needed]
    private Transform m_BlubboContainer;

    [Authored, Needed]
    private AnimationController m_BlubboAnimationController;

    [Authored]
    private string m_VO = "ZONE_BEACH_TREASURECHEST_BLUBBO";

    public override void Initialize()
    {
        base.Initialize();
        m_BlubboAnimationController.Initialize(null);
        m_BlubboContainer.SceneObject.SetActive(false);
    }

    public override void Dispose()
    {
        if (Alive(m_BlubboAnimationController))
        {
            m_BlubboAnimationController.OnAnimationExited -= OnAnimationExited;
            m_BlubboAnimationController.Dispose();
        }
        base.Dispose();
    }

    public override void Show(Action onShowCompleted)
    {
        base.Show(onShowCompleted);
        m_BlubboContainer.SceneObject.SetActive(true);
        m_BlubboAnimationController.Initialize(null);
        m_BlubboAnimationController.OnAnimationExited += OnAnimationExited;
        m_BlubboAnimationController.ResetCallbacks();
        m_BlubboAnimationController.SetTrigger(START_ANIM_TRIGGER);
        VOController.PlayVoiceOver(m_VO);
    }

    protected override void OnSurpriseDone()
    {
        base.OnSurpriseDone();
        m_BlubboContainer.SceneObject.SetActive(false);
    }

    private void OnAnimationExited(string state)
    {
        if (state == END_ANIM_CALLBACK)
        {
            m_BlubboAnimationController.OnAnimationExited -= OnAnimationExited;
            OnSurpriseDone();
        }
    }
}
