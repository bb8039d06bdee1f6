namespace ZARQ.WorldObjects;

/// <summary>Part of a thing that is locked at first, and wants to know when the player has won it.</summary>
public interface ILockable
{
    void OnUnlockPayoffComplete();
}
