namespace ZARQ.Progression;

/// <summary>What the pups have earned. There is nothing to earn yet.</summary>
public static class CharacterProgressionService
{
    public static void UnlockAllItems()
    {
    }
}
