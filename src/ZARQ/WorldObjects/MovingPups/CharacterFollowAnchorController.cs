using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Carries a pup along with something that moves.</summary>
public class CharacterFollowAnchorController : WorldObjectBaseController
{
    [Authored]
    protected Transform m_FollowAnchor;

    /// <summary>Seconds that the pup lags behind.</summary>
    [Authored]
    protected float m_SmoothTime = 0.25f;

    [AliveOrNull]
    public Character Character => null;

    public bool IsFollowEnabled { get; set; }

    public void EnableFollow(Character character)
    {
    }

    public void DisableFollow()
    {
    }
}
