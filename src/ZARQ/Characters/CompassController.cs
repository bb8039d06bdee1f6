/*
 * Turns a needle at the pup toward the nearest place where the thing it carries can go. Initialize
 * colours the needle and subscribes to the pickup controller, whose pickup event gathers targets
 * through FindTargets and whose drop event ends the compass. UpdateController then picks the
 * nearest target anew on each call and turns the needle a part of the way. StartCompass fills the
 * same target list from outside, without a carried thing. Dispose has to follow Initialize, since
 * it ends the subscriptions and gives back the needle's own copy of the material.
 */
using System.Collections.Generic;
using System.Globalization;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Entity;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.Characters;

/// <summary>A needle at the pup that points to where the carried thing belongs.</summary>
public sealed class CompassController : BaseCharacterController, ICharacterNotification
{
    /// <summary>Under this key a carried thing names the entry that says of a target that it is done.</summary>
    private const string REPAIRABLE_TARGET_CUSTOM_DATA_KEY = "RepairableSaveKey";

    /// <summary>
    /// Used when the carried thing names no key of its own.
    /// </summary>
    private const string DEFAULT_DONE_SAVE_KEY = "Fixed";

    // In degrees; level it is seen from behind, upright from above.
    private const float LEAN_TO_EYE = -40;

    [Authored]
    private CharacterUIDefinition m_CharacterUIDefinition;

    [Authored]
    private Transform m_Compass;

    [Authored]
    private List<MeshRenderer> m_CompassRenderers = [];

    /// <summary>In metres: so much higher it hangs over a pup with a rotor.</summary>
    [Authored]
    private float m_Raised;

    /// <summary>The share of the way that it turns in a second.</summary>
    [Authored]
    private float m_RotateSpeed = 5;

    /// <summary>
    /// Filled by a pickup or by StartCompass, each of which clears it first; StopCompass empties
    /// it.
    /// </summary>
    private readonly List<PickupTargetEntityData> m_PickupTargets = [];
    private BasePickupController m_PickupController;
    private SandboxSaveService m_SandboxSaveService;
    private LocationService m_LocationService;
    /// <summary>
    /// True only while a pickup has found targets. It outlives hiding, so that
    /// OnCurrentCharacterChanged knows whether to show the needle again when this pup is played
    /// once more.
    /// </summary>
    private bool m_IsCompassEnabled;
    private PickupTargetEntityData m_CurrentEntityData;
    /// <summary>
    /// This compass's own copy, null when Colour had nothing to colour; Dispose uses it to tell
    /// whether there is something to undo.
    /// </summary>
    private Material m_DuplicatedCompassMaterial;

    /// <summary>The target to which the compass points.</summary>
    public PickupTargetEntityData CurrentEntityData => m_CurrentEntityData;

    public string CurrentEntityID => m_CurrentEntityData?.Id;

    /// <summary>
    /// Keyed by instance, so that the colour of one pup's needle doesn't spread to another's.
    /// </summary>
    private string MaterialGroup => InstanceId.ToString(CultureInfo.InvariantCulture);

    public override void Initialize(Character character)
    {
        // Comes first, because Colour below reads the name of m_Character.
        base.Initialize(character);
        HideCompass();
        Colour();
        m_SandboxSaveService = Locator.Get<SandboxSaveService>();
        m_LocationService = Locator.Get<LocationService>();
        m_PickupController = character.GetCharacterController<BasePickupController>();
        if (Alive(m_PickupController))
        {
            m_PickupController.OnDrop += StopCompass;
            m_PickupController.OnPickup += OnPickup;
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        // The renderers get the original material back before the copy is deleted; the other way
        // round they would for a while hold a material that is gone.
        if (Alive(m_DuplicatedCompassMaterial) && Locator.Get<MaterialDuplicator>() is { } duplicator)
        {
            foreach (var renderer in m_CompassRenderers)
            {
                if (Alive(renderer))
                {
                    renderer.SharedMaterials[0] = duplicator.GetOriginalMaterial(MaterialGroup);
                }
            }
            duplicator.DeleteGroupMaterial(MaterialGroup);
        }
        m_DuplicatedCompassMaterial = null;
        if (Alive(m_PickupController))
        {
            m_PickupController.OnDrop -= StopCompass;
            m_PickupController.OnPickup -= OnPickup;
        }
        (m_PickupController, m_SandboxSaveService, m_LocationService) = (null, null, null);
        // Runs after the fields are emptied, which is fine because StopCompass needs none of them.
        // It also brings the needle back under this object and ends the registration for
        // notifications.
        StopCompass();
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (!Alive(m_Character) || !Alive(m_Compass))
        {
            return;
        }
        // Set on each update, because during a carry the needle is no child of the pup and
        // wouldn't follow by itself.
        m_Compass.Position = m_Character.Seat.Position + Vector3.Up * m_Raised;
        // Searched on each update, so the needle swings over to another target as soon as that one
        // is nearer. With an empty list this is null and the needle keeps its rotation.
        m_CurrentEntityData = FindNearestTarget();
        if (m_CurrentEntityData is not null)
        {
            var wanted = Quaternion.Look(m_CurrentEntityData.WorldPosition - m_Compass.Position, Vector3.Up);
            // The turn covers a share of what is left, so it slows down toward the end: at speed 5
            // and a frame of 0.02 seconds it is a tenth of the remaining angle.
            m_Compass.Rotation = Quaternion.Slerp(m_Compass.Rotation, wanted, m_RotateSpeed * deltaTime);
            LeanToEye();
        }
    }

    /// <summary>Points to these targets, whatever the pup carries.</summary>
    public void StartCompass(List<PickupTargetEntityData> pickupTargets)
    {
        m_PickupTargets.Clear();
        // Copied, so later changes to the caller's list don't reach the compass.
        m_PickupTargets.AddRange(pickupTargets);
        ShowCompass();
    }

    public void StopCompass()
    {
        // Cleared so that a later change of the played pup can't bring the needle back.
        m_IsCompassEnabled = false;
        m_PickupTargets.Clear();
        m_CurrentEntityData = null;
        HideCompass();
        if (Alive(m_Compass))
        {
            // Undoes the move that OnPickup made to the pup's parent.
            m_Compass.SetParent(Transform);
        }
        Locator.Get<CharacterService>()?.UnregisterNotificationReceiver(this);
    }

    public void ShowCompass() => IfAlive(m_Compass)?.SceneObject.SetActive(true);

    public void HideCompass() => IfAlive(m_Compass)?.SceneObject.SetActive(false);

    public void OnCurrentCharacterChanged(Character newCharacter)
    {
        // Only the played pup shows its needle. The targets stay, so coming back to this pup shows
        // it again without a new search.
        if (newCharacter != m_Character)
        {
            HideCompass();
        }
        else if (m_IsCompassEnabled)
        {
            ShowCompass();
        }
    }

    // From behind, an arrow that lies flat is only a lump.
    private void LeanToEye()
    {
        if (IfAlive(Locator.Get<SandboxCameraService>()?.MainCamera)?.Transform is not { } eye)
        {
            return;
        }
        // The lean goes around the camera's right-hand axis and onto the renderers alone. Put on
        // m_Compass, it would enter the next Slerp and add up from frame to frame.
        var lean = Quaternion.AngleAxis(LEAN_TO_EYE, eye.Rotation * Vector3.Right);
        foreach (var needle in m_CompassRenderers)
        {
            if (Alive(needle))
            {
                needle.Transform.Rotation = lean * m_Compass.Rotation;
            }
        }
    }

    private void Colour()
    {
        if (m_CompassRenderers.Count == 0 || !Alive(m_CharacterUIDefinition) || Locator.Get<MaterialDuplicator>() is not { } duplicator)
        {
            return;
        }
        // One copy, made from the first renderer's material, serves all renderers, so a single
        // SetColor is enough.
        m_DuplicatedCompassMaterial = duplicator.DuplicateMaterial(m_CompassRenderers[0].SharedMaterials[0], MaterialGroup);
        m_DuplicatedCompassMaterial.SetColor("_Color", m_CharacterUIDefinition.GetCompassColor(m_Character.CharacterName));
        foreach (var renderer in m_CompassRenderers)
        {
            renderer.SharedMaterials[0] = m_DuplicatedCompassMaterial;
        }
    }

    private void OnPickup()
    {
        // Drops whatever was there before, also targets given by StartCompass.
        m_PickupTargets.Clear();
        m_CurrentEntityData = null;
        FindTargets();
        m_IsCompassEnabled = m_PickupTargets.Count > 0;
        if (m_IsCompassEnabled && Alive(m_Compass))
        {
            ShowCompass();
            // Beside the pup, so that the compass doesn't turn with it.
            m_Compass.SetParent(m_Character.Transform.Parent);
            Locator.Get<CharacterService>()?.RegisterNotificationReceiver(this);
        }
    }

    /// <summary>
    /// Compares squared distances, which gives the same order without a root: targets 3 and 2
    /// metres away compare as 9 and 4, and the second wins. Of two equally near the earlier in the
    /// list stays. Null for an empty list.
    /// </summary>
    private PickupTargetEntityData FindNearestTarget()
    {
        var nearest = default(PickupTargetEntityData);
        var shortest = float.PositiveInfinity;
        foreach (var target in m_PickupTargets)
        {
            var distance = Vector3.DistanceSquared(target.WorldPosition, m_Character.Transform.Position);
            if (distance < shortest)
            {
                (nearest, shortest) = (target, distance);
            }
        }
        return nearest;
    }

    /// <summary>
    /// Leaves the list empty when the thing has no place to go, and then OnPickup doesn't enable
    /// the compass. A repair part with an ID leads to its one target; other things lead to each
    /// target that accepts their pickup type.
    /// </summary>
    private void FindTargets()
    {
        if (IfAlive(m_PickupController)?.PickupTarget is not { } carried || m_PickupController.PickupBehaviour is not { } pickup || m_LocationService is null || !Alive(m_SandboxSaveService))
        {
            // A cat from a tree, for one, belongs nowhere.
            return;
        }
        var part = carried.GetController<RepairPartController>();
        if (Alive(part) && !string.IsNullOrEmpty(part.RepairPartID))
        {
            AddTargetOfPart(part);
            return;
        }
        if (pickup.PickupType == WorldObjectPickupBehaviour.ePickupType.None)
        {
            // Dots lead to the one to whom it belongs. The places of chests have no kind, either, until the beach is loaded for the first time, and would fit.
            return;
        }
        var doneKey = DEFAULT_DONE_SAVE_KEY;
        // Saves are asked only for repair parts and for things that name their own key. For other
        // things a target stays valid even if its save says "Fixed".
        var asksSaves = Alive(part);
        if (Alive(carried.WorldObjectData) && carried.WorldObjectData.GetCustomDataValue(REPAIRABLE_TARGET_CUSTOM_DATA_KEY, out var ownKey))
        {
            (doneKey, asksSaves) = (ownKey, true);
        }
        foreach (PickupTargetEntityData target in m_LocationService.GetAllEntityDatasOfType<PickupTargetEntityData>(Location.None))
        {
            if (target.IsValid(pickup.PickupType) && !(asksSaves && IsDone(target, doneKey)))
            {
                m_PickupTargets.Add(target);
            }
        }
    }

    /// <summary>
    /// Missing save data, a missing entry or a value that isn't a true boolean all count as not
    /// done.
    /// </summary>
    private bool IsDone(PickupTargetEntityData target, string doneKey)
        => m_SandboxSaveService.GetSaveData(target.Id, target.Location)?[doneKey] is true;

    private void AddTargetOfPart(RepairPartController part)
    {
        if (!Alive(part.RepairTarget) || part.RepairTarget.Id is not { } id)
        {
            DebugUtilities.LogNullValue(part.RepairTarget, "RepairTarget");
            Devorni.LogError($"[CompassController] The part {part.SceneObject.Name} has nothing that it could repair.", this);
            return;
        }
        // An ID that the location service doesn't know adds nothing, so the compass stays off.
        if (m_LocationService.GetEntity<PickupTargetEntityData>(id) is { } target)
        {
            m_PickupTargets.Add(target);
        }
    }
}
