using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Audio;

namespace ZARQ.WorldObjects;

/// <summary>A pattern beside the beast. A tap puts it on; a finger that slides off it turns it into the next one.</summary>
public class PatternDecorationBehaviour : WorldObjectTouchableBehavior
{
    [Authored, Needed]
    private DinoDressupController m_DressupController;

    [Authored, Needed]
    private BoxCollider m_DecorationCollider;

    [Authored]
    private string m_TouchSFX = "";

    private bool m_ItemDropped;
    private int m_TextureCurrentIndex;
    private Vector3 m_InitPosition;

    private int Count => m_DressupController.TintTextures.Count;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_InitPosition = CurrentWorldObject.Transform.LocalPosition;
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        CurrentWorldObject.Transform.LocalPosition = m_InitPosition;
        var worn = m_DressupController.GetTexture();
        if (m_ItemDropped)
        {
            m_ItemDropped = false;
            m_TextureCurrentIndex = (m_TextureCurrentIndex + 1) % Count;
            if (m_TextureCurrentIndex == worn)
            {
                m_TextureCurrentIndex = (m_TextureCurrentIndex + 1) % Count;
            }
        }
        else if (worn == -1)
        {
            m_TextureCurrentIndex = 0;
        }
        else if (worn == m_TextureCurrentIndex)
        {
            m_TextureCurrentIndex = (worn + 1) % Count;
        }
    }

    public override void OnTouchBegan()
    {
        base.OnTouchBegan();
        SFX.Play(m_TouchSFX);
    }

    public override void OnTouchEnded()
    {
        base.OnTouchEnded();
        if (m_DressupController.IsInDragCollider(m_DecorationCollider))
        {
            TriggerBehavior();
            return;
        }
        m_ItemDropped = true;
        CurrentWorldObject.ForceEndCurrentState();
    }

    public override void OnTouchTapped()
    {
        base.OnTouchTapped();
        TriggerBehavior();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        CurrentWorldObject.ForceEndCurrentState();
        m_DressupController.SetTexture(m_TextureCurrentIndex);
    }
}
