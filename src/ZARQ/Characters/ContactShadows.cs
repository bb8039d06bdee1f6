/*
 * Collects a position and a radius for each visible pup and hands them to the shaders as one
 * global array of fixed length. Show rebuilds the list from nothing, sorts it by distance to the
 * current pup, and copies as many entries as fit. Clear sends an array of zeros, which takes the
 * shadows away.
 */
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;

namespace ZARQ.Characters;

/// <summary>Tells the ground where the nearest pups stand, so that it darkens below them.</summary>
internal sealed class ContactShadows
{
    private const string SHADER_PROPERTY = "_CharacterPositions";
    private const float FLYING_SHADOW_RADIUS = 2.34f;

    private readonly List<Vector4> m_CharacterPositions = [];
    /// <summary>
    /// Always sent at full length; pups beyond MAX_SHADOWS get no shadow.
    /// </summary>
    private readonly Vector4[] m_Shown = new Vector4[CharacterService.MAX_SHADOWS];
    private Vector3 m_Middle;

    /// <param name="current">The pups nearest to this one get a shadow first.</param>
    public void Show(List<Character> characters, Character current)
    {
        m_CharacterPositions.Clear();
        foreach (var character in characters)
        {
            if (Alive(character) && character is { IsDeactivated: false, IsOffStage: false } && character.CharacterName != CharacterName.NONE)
            {
                Add(character);
            }
        }
        // Without a living current pup the order of the given list decides who gets a place.
        if (Alive(current))
        {
            // Has to be set before the sort, because the comparison measures from it.
            m_Middle = GetVisualPosition(current);
            m_CharacterPositions.Sort(m_ByDistance ??= (a, b) => GetDistance(a).CompareTo(GetDistance(b)));
        }
        for (var i = 0; i < m_Shown.Length; i++)
        {
            // Places left over are zeroed, or shadows from the last call would stay on the ground.
            m_Shown[i] = i < m_CharacterPositions.Count ? m_CharacterPositions[i] : default;
        }
        Shader.SetGlobal(SHADER_PROPERTY, m_Shown);
    }

    public void Clear()
    {
        m_CharacterPositions.Clear();
        System.Array.Clear(m_Shown);
        Shader.SetGlobal(SHADER_PROPERTY, m_Shown);
    }

    /// <summary>
    /// Made once and kept, so that sorting doesn't create a new delegate on each call.
    /// </summary>
    private System.Comparison<Vector4> m_ByDistance;

    private float GetDistance(Vector4 shadow) => Vector3.DistanceSquared(new Vector3(shadow.X, shadow.Y, shadow.Z), m_Middle);

    /// <summary>
    /// A pup changing between its forms can add two entries, one for the vehicle and one for the
    /// pup on the ground, and so take two places in the array. Outside such a change it adds one.
    /// </summary>
    private void Add(Character character)
    {
        var visual = GetVisualPosition(character);
        if (character.VehicleTransitionState is not { Vehicle: { } vehicle } transition)
        {
            Add(visual, character.IsOnFoot ? CharacterService.ON_FOOT_SHADOW_RADIUS : CharacterService.IN_VEHICLE_SHADOW_RADIUS);
            return;
        }
        if (vehicle.ActiveInHierarchy)
        {
            var place = vehicle.Transform.Position;
            var radius = CharacterService.IN_VEHICLE_SHADOW_RADIUS;
            if (character.CharacterID == CharacterID.DinoLirraInVehicle)
            {
                (place.Y, radius) = (visual.Y, FLYING_SHADOW_RADIUS);
            }
            else if (character.CharacterName != CharacterName.LIRRA && character.BaseCharacterName == CharacterName.LIRRA)
            {
                // Halfway between vehicle and visible body: heights of 1 and 3 give 2.
                place.Y = (place.Y + visual.Y) / 2;
            }
            Add(place, radius);
        }
        if (transition.PupOnGround is { ActiveInHierarchy: true } pup)
        {
            Add(pup.Transform.Position, CharacterService.ON_FOOT_SHADOW_RADIUS);
        }
    }

    /// <summary>
    /// The radius travels in the fourth component, which GetDistance leaves out.
    /// </summary>
    private void Add(Vector3 place, float radius) => m_CharacterPositions.Add(new Vector4(place, radius));

    /// <summary>
    /// The local transform, if there is one, is where the pup is seen; it can differ from the
    /// character's own transform.
    /// </summary>
    private static Vector3 GetVisualPosition(Character character)
        => (IfAlive(character.GetCharacterController<LocalTransformController>()?.LocalTransform) ?? character.Transform).Position;
}
