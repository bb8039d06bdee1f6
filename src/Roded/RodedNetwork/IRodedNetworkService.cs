namespace Roded.RodedNetwork;

/// <summary>Knows the player's device among all that have one of the maker's games.</summary>
public interface IRodedNetworkService
{
    void LoadProfile();

    void SaveUserData();

    void Initialize();
}
