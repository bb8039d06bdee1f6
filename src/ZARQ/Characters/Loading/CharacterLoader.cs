using System;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Brings the forms of one pup into the world, and takes them out again.</summary>
public sealed class CharacterLoader(CharacterGroup characterGroup, Vector3? spawnPositionOverride = null, Vector3? spawnRotationOverride = null) : IDisposable
{
    /// <summary>All that was started is there.</summary>
    public event Action<CharacterLoader> OnAssetsLoaded { add { } remove { } }

    public CharacterGroup CharacterGroup { get; } = characterGroup;

    [AliveOrNull]
    public Character CharacterOnFoot => null;

    [AliveOrNull]
    public Character CharacterInVehicle => null;

    public bool OnFootLoaded => false;

    public bool InVehicleLoaded => false;

    public Vector3? SpawnPositionOverride { get; } = spawnPositionOverride;

    public Vector3? SpawnRotationOverride { get; } = spawnRotationOverride;

    public void LoadAssets(bool showLoadingIcon)
    {
    }

    public bool HasStartedLoading() => false;

    public bool HasLoaded() => false;

    public void UnloadAssets(bool cleanUpCharacter)
    {
    }

    public void Dispose()
    {
    }
}
