using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Sprites;
using ZARQ.Characters;

namespace ZARQ.UI;

/// <summary>One racer on the progress bar of a race: its face moves from the start to the finish.</summary>
public sealed class RacingPositionBar : SceneComponent
{
    [Authored]
    private List<CharacterToTransform> m_CharacterToVisual = [];

    [Authored, Needed]
    private Transform m_TopTransform;

    [Authored, Needed]
    private Transform m_BottomTransform;

    [Authored, Needed]
    private RodedSprite m_PositionPiece;

    /// <param name="ratio">The share of the race, from 0 to 1.</param>
    public void SetRaceRatio(float ratio)
        => m_PositionPiece.Transform.LocalPosition = Vector3.Lerp(m_BottomTransform.LocalPosition, m_TopTransform.LocalPosition, Maths.Clamp01(ratio));

    public void SetCharacterIcon(CharacterID characterID)
        => m_CharacterToVisual.ForEach(icon => icon.m_Transform.SceneObject.SetActive(icon.m_CharacterID == characterID));
}
