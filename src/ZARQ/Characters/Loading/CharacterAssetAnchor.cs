using ZARQ.Assets;

namespace ZARQ.Characters;

/// <summary>Places a pup in a scene as any other thing is placed.</summary>
public class CharacterAssetAnchor : LocalAssetAnchor
{
    private Character _character;

    protected override void ProcessAssetInstantiated()
    {
        base.ProcessAssetInstantiated();
        _character = Alive(AssetObject) ? AssetObject.GetComponentInChildren<Character>(includeInactive: true) : null;
        if (Alive(_character) && !_character.HasInitialized)
        {
            _character.Initialize(true, false);
        }
    }

    protected override void PreUnload()
    {
        base.PreUnload();
        IfAlive(_character)?.Dispose();
    }
}
