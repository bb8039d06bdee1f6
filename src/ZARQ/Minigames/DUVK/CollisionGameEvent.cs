using ZARQ.Utilities;

namespace ZARQ.Minigames.DUVK;

/// <summary>The boat leaps or bumps into something, or is done with it.</summary>
public sealed class CollisionGameEvent : BaseGameEvent
{
    private CollisionGameEvent()
    {
    }

    public bool IsCollisionStart { get; private init; }

    public bool IsJump { get; private init; }

    public static void SendEvent(bool isCollisionStart, bool isJump)
        => GameEventDispatcher.DispatchEvent(new CollisionGameEvent { IsCollisionStart = isCollisionStart, IsJump = isJump });
}
