using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>A thing that treats unlock: it shows what it will be until it is won.</summary>
public class LockedItemController : WorldObjectBaseController, IValidator
{
    /// <summary>The real thing; switched on exactly while it is unlocked.</summary>
    [Authored]
    protected SceneObject m_UnlockedParent;

    /// <summary>Holds the copies that are drawn as a hologram.</summary>
    [Authored]
    protected Transform m_LockedRenderersParent;

    [Authored]
    protected RendererDuplicates[] m_LockedRenderers = [];

    /// <summary>There while it is locked and nobody looks at the hologram.</summary>
    [Authored]
    protected SceneObject m_DisableOnPreview;

    [Authored]
    protected SceneObject m_DisableOnUnlock;

    /// <summary>All things of a type unlock with the first one that is won.</summary>
    [Authored]
    protected LockedByType m_LockedByType;

    [Authored]
    protected bool _overrideItemScaleOnPayoff;

    [Authored]
    protected Vector3 _overrideScale = Vector3.One;

    [Authored]
    protected List<SceneObject> m_ToHideBeforeLoadingScreen = [];

    [Authored]
    protected List<SceneObject> _toHideBeforeShowUnlock = [];

    [Authored]
    protected List<SceneObject> m_ToRevealAtPayoffEnd = [];

    [Authored]
    protected string m_VoiceOverAtPayoffEnd = "NONE";

    /// <summary>What can be won for all places at once. The numbers are stored.</summary>
    public enum LockedByType
    {
        NONE = 0,
        BENCHES = 1,
        BOOST_PADS = 2,
        CONES = 3,
        CAT_IN_TREE = 4,
        EXPLOSIVE_BOULDER = 5,
        BUNNY_BURROW = 6,
        ROCK_RAMP = 7,
        FLORAL_BED = 8,
        STEAM_GEYSER = 9,
        BUS_JUMP = 10,
        LOOP = 11,
        SHARP_TURN_HUB = 12,
        WOODEN_BRIDGE = 13,
        HOT_AIR_BALLOON = 14,
        MOTO_HQ = 15,
        SURF_MOUNTAIN = 16,
        GHOST_SHIP = 17,
        CACTUS_JUMP = 18,
        GOLD_MINE = 19,
        INK_BLACK = 20,
        INK_PURPLE = 21,
        INK_GREEN = 22,
        INK_ORANGE = 23,
        INK_BLUE = 24,
        INK_PINK = 25,
        INK_YELLOW = 26,
    }

    public bool IsLocked => false;

    public Vector3 RootPosition => default;

    /// <summary>Told when the item has been revealed.</summary>
    public void RegisterLockable(ILockable lockable)
    {
    }

    public void UnRegisterLockable(ILockable lockable)
    {
    }

    public void ShowPreview()
    {
    }

    public void HidePreview()
    {
    }

    public void HideItemsBeforeLoadingScreen()
    {
    }

    public void SetScale(Vector3 scale)
    {
    }

    public virtual void Validate(bool verbose)
    {
    }

    public virtual object GetValue(string key) => null;

    /// <summary>The celebration is over.</summary>
    public virtual void EndPayoff()
    {
    }

    /// <summary>The hologram has become the real thing.</summary>
    public virtual void OnRevealComplete()
    {
    }

    public virtual void SetToLocked()
    {
    }

    public virtual void SetToUnlocked()
    {
    }

    /// <summary>Dresses the hologram in the real materials, under a white that the reveal fades.</summary>
    public virtual void PrepareForPayoff(Material whiteRevealMaterial)
    {
    }

    public virtual List<VOData> GetVODataList() => null;

    protected virtual void InitializeLockedItemController()
    {
    }

    protected virtual void SetHologramMaterial()
    {
    }

    /// <summary>A renderer of the real thing and its hologram.</summary>
    [Serializable]
    public struct RendererDuplicates(Renderer original, Renderer duplicate)
    {
        public Renderer Original = original;
        public Renderer Duplicate = duplicate;
    }
}
