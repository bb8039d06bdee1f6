using Engine.Numbers;
using Engine.Objects;
using Roded.Saving;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>A tree with a cat in it that wants to come down.</summary>
public sealed class CatInTreeInteractionController : WorldObjectInteractionController
{
    public const string MATERIAL_SAVE_KEY_PREFIX = "CatInTreeCritter_";

    [Authored, Needed]
    private WorldObject m_CatInTreeCritterWO;

    [AliveOrNull]
    public WorldObject CatInTreeCritterWO => m_CatInTreeCritterWO;

    /// <summary>The ladder of the pup that is played; null for all but one pup.</summary>
    [AliveOrNull]
    internal static TambloLadderController Ladder
        => Locator.Get<CharacterService>()?.CurrentCharacter is { CharacterName: CharacterName.TAMBLO } tamblo ? tamblo.GetCharacterController<TambloLadderController>() : null;

    /// <summary>The cat looks the same in this tree for ever.</summary>
    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_CatInTreeCritterWO.Initialize();
        if (SaveManager.IsInstanceNull)
        {
            return;
        }
        var key = MATERIAL_SAVE_KEY_PREFIX + worldObject.GetController<WorldObjectSaveLoadController>()?.SceneInstanceGuid;
        var look = SaveManager.Instance.Load(key, -1);
        if (look < 0)
        {
            look = SharedRandom.Range(0, 2);
            SaveManager.Instance.Save(key, look, true);
        }
        if (look == 1)
        {
            m_CatInTreeCritterWO.GetController<CatInTreeCritterController>()?.SwitchToSecondMaterialSet();
        }
    }

    public override void Cancel()
    {
        Ladder?.Cancel();
        base.Cancel();
    }
}
