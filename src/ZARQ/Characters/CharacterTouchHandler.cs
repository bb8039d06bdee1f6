using ZARQ.Touches;

namespace ZARQ.Characters;

/// <summary>Hands the touches on a pup to the form that was touched.</summary>
public class CharacterTouchHandler : BaseTouchHandler
{
    private Character m_Character;

    public void Initialize(Character character)
    {
        Initialize();
        m_Character = character;
    }

    public override void Dispose()
    {
        base.Dispose();
        m_Character = null;
    }

    protected override void HandleTouchBegan()
    {
        base.HandleTouchBegan();
        IfAlive(m_Character)?.OnTouchBegan(m_CurrentTouchEvent);
    }

    protected override void HandleTouchMoved()
    {
        base.HandleTouchMoved();
        IfAlive(m_Character)?.OnTouchMoved(m_CurrentTouchEvent);
    }

    protected override void HandleTouchEnded()
    {
        base.HandleTouchEnded();
        IfAlive(m_Character)?.OnTouchEnded(m_CurrentTouchEvent);
    }

    protected override void HandleTouchTapped()
    {
        base.HandleTouchTapped();
        IfAlive(m_Character)?.OnTouchTapped(m_CurrentTouchEvent);
    }
}
