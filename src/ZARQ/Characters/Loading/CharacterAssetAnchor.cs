using ZARQ.Assets;

namespace ZARQ.Characters;

/// <summary>Places a pup in a scene as any other thing is placed.</summary>
public class CharacterAssetAnchor : LocalAssetAnchor
{
    protected Character _character;
}
