using System.Collections.Generic;
using System.Linq;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;
using ZARQ.Audio;
using ZARQ.Utilities;
using static ZARQ.WorldObjects.BaseDressupController;

namespace ZARQ.WorldObjects;

/// <summary>
/// Something to wear that lies beside a figure. A tap puts it on, and so does a finger that pulls it there; dropped elsewhere, it turns
/// into the next one. It wobbles now and then while its part of the body is bare.
/// </summary>
public class DecorationIdleBehaviour : DressupItemBehaviour
{
    // Seconds.
    private const float NO_ITEM_SHAKE_TIME = 5;

    [Authored]
    private DressupBodyPart m_BodyPart = DressupBodyPart.None;

    /// <summary>The things that it offers, one at a time.</summary>
    [Authored]
    private List<SnowmanDecoration> m_RevolvingDecorations = [];

    [Authored, Needed]
    private BaseDressupController m_DressupController;

    /// <summary>Seconds.</summary>
    [Authored]
    private float m_NoItemShakeDuration = 0.6f;

    /// <summary>Degrees.</summary>
    [Authored]
    private float m_NoItemShakeStrength = 10;

    /// <summary>The part can only be tapped, not pulled.</summary>
    [Authored]
    private bool _blockDragFunctionality;

    [Authored]
    private string m_ShakeSFX = "ZARQ_TM_SnowMan_HINT";

    [Authored, Needed]
    private WorldObjectState m_PlacedOnDressupState;

    [Authored, Needed]
    private WorldObjectState m_DroppedState;

    private readonly ManualUpdateTimer m_NoDecorationShakeTimer = new(NO_ITEM_SHAKE_TIME) { IsHandlingPauseManager = true };
    private int m_CurrentDecorIndex = -1;
    private Quaternion m_InitRotation;
    private Tween m_ShakeTween;

    public DecorationIdleBehaviour() => Run(m_NoDecorationShakeTimer, OnNoDecoration);

    public override bool WaitsForFinger => Worn == DecorVisualType.None;

    protected override BaseDressupController Dressup => m_DressupController;

    private DecorVisualType Worn => m_DressupController.GetDressupPartVisual(m_BodyPart);

    private SnowmanDecoration Offered => m_RevolvingDecorations.ElementAtOrDefault(m_CurrentDecorIndex);

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_InitRotation = Item.LocalRotation;
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Worn == DecorVisualType.None)
        {
            m_NoDecorationShakeTimer.Start(NO_ITEM_SHAKE_TIME);
        }
        ChooseOffer();
        ShowOffer();
        m_RevolvingDecorations.ForEach(static known => IfAlive(known.m_DecorationObject)?.SetActive(false));
        IfAlive(Offered?.m_DecorationObject)?.SetActive(true);
    }

    public override void DeactivateBehavior()
    {
        StopShaking();
        base.DeactivateBehavior();
    }

    public override void SetPosition(Vector3 position)
    {
        if (!_blockDragFunctionality)
        {
            base.SetPosition(position);
        }
    }

    public override void OnTouchBegan()
    {
        base.OnTouchBegan();
        StopShaking();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var chosen = Offered?.m_DecorVisualType ?? DecorVisualType.None;
        Context.SetState(m_PlacedOnDressupState);
        m_DressupController.SetDressupPartVisual(m_BodyPart, chosen, playVOAndFX: true);
    }

    protected override void OnDropped() => Context.SetState(m_DroppedState);

    private void ChooseOffer()
    {
        var count = m_RevolvingDecorations.Count;
        if (count == 0)
        {
            return;
        }
        if (TakeUpDropped())
        {
            m_CurrentDecorIndex = (m_CurrentDecorIndex + 1) % count;
            if (Offered.m_DecorVisualType == Worn)
            {
                m_CurrentDecorIndex = (m_CurrentDecorIndex + 1) % count;
            }
        }
        else if (Worn == DecorVisualType.None)
        {
            m_RevolvingDecorations.Shuffle();
            m_CurrentDecorIndex = 0;
        }
        else if (m_RevolvingDecorations.FindIndex(known => known.m_SnowmanBodyPart == m_BodyPart && known.m_DecorVisualType == Worn) is >= 0 and var worn)
        {
            m_CurrentDecorIndex = (worn + 1) % count;
        }
        // The figure may wear a thing that isn't offered here.
        m_CurrentDecorIndex = int.Max(m_CurrentDecorIndex, 0);
    }

    private void OnNoDecoration()
    {
        StopShaking();
        if (Worn != DecorVisualType.None)
        {
            return;
        }
        m_ShakeTween = Item.ShakeRotation(m_NoItemShakeDuration, Vector3.One * m_NoItemShakeStrength);
        m_NoDecorationShakeTimer.Start(NO_ITEM_SHAKE_TIME);
        SFX.Play(m_ShakeSFX);
    }

    private void StopShaking()
    {
        if (m_ShakeTween is not null)
        {
            m_ShakeTween.Kill();
            m_ShakeTween = null;
            // The object may be going, with its whole area.
            CurrentWorldObject?.Transform.LocalRotation = m_InitRotation;
        }
    }
}
