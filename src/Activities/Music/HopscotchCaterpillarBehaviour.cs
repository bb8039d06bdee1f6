using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Services;
using static ZARQ.WorldObjects.BasePressurePlateBehaviour;

namespace ZARQ.WorldObjects;

/// <summary>A long animal with a part for each plate: every note runs along it as a wave of colour.</summary>
public class HopscotchCaterpillarBehaviour : WorldObjectBehavior
{
    /// <summary>Where a colour is in the picture that all parts share.</summary>
    [Serializable]
    public struct CaterpillarBodyColor
    {
        public ePressurePlateColor m_Color;
        public float m_OffsetX;
        public float m_OffsetY;
    }

    private const float ANIMATION_STEP_DURATION = 0.1f;
    private const int PUNCH_VIBRATO = 5;
    private const string Picture = "_MainTex";

    [Authored]
    private MeshRenderer m_HeadRenderer;

    [Authored]
    private List<MeshRenderer> m_BodyPartsRenderers = [];

    [Authored]
    private List<CaterpillarBodyColor> m_CaterpillarBodyColors = [];

    [Authored, Needed]
    private MusicalHopscotchController m_MusicalHopscotchController;

    private readonly List<Vector3> m_BodyPartsOrignalPositions = [];
    private Vector3 m_HeadOriginalPosition;
    private TweenSequence m_WaveBumpSequence;
    private MaterialDuplicator m_MaterialDuplicator;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_MaterialDuplicator = Locator.Get<MaterialDuplicator>();
        DuplicateMaterials();
        AttachCallbacks();
        SetColor(m_HeadRenderer, ePressurePlateColor.Orange);
        m_HeadOriginalPosition = m_HeadRenderer.Transform.Position;
        m_BodyPartsOrignalPositions.Clear();
        m_BodyPartsRenderers.ForEach(part => m_BodyPartsOrignalPositions.Add(part.Transform.Position));
    }

    public override void Dispose()
    {
        base.Dispose();
        DetachCallbacks();
        DestroySequence();
        DestroyMaterials();
    }

    /// <summary>Colours that the picture lacks change nothing.</summary>
    public void SetColor(MeshRenderer part, ePressurePlateColor color)
    {
        foreach (var known in m_CaterpillarBodyColors)
        {
            if (known.m_Color == color && Alive(part))
            {
                part.SharedMaterials[0].SetTextureOffset(Picture, new Vector2(known.m_OffsetX, known.m_OffsetY));
                return;
            }
        }
    }

    /// <summary>From the part of a plate to both ends.</summary>
    public void TriggerCaterpillarWaveBumpSequence(int startIndex, ePressurePlateColor color)
    {
        ResetCaterpillarBodyPartsPosition();
        DestroySequence();
        m_WaveBumpSequence = Tweens.Sequence();
        Step(color, startIndex);
        for (var distance = 1; distance <= m_BodyPartsRenderers.Count; distance++)
        {
            Step(color, startIndex - distance, startIndex + distance);
        }
    }

    /// <summary>A new tune begins.</summary>
    public void ResetToOriginalColor()
    {
        DestroySequence();
        SFX.Play("ZARQ_SB_HopCaterp");
        m_WaveBumpSequence = Tweens.Sequence()
            .AppendCallback(() => SetColor(m_HeadRenderer, ePressurePlateColor.Orange))
            .Append(Bump(m_HeadRenderer));
        for (var i = 1; i < m_BodyPartsRenderers.Count; i++)
        {
            Step(ePressurePlateColor.Green, i);
        }
    }

    public void ResetCaterpillarBodyPartsPosition()
    {
        m_HeadRenderer.Transform.Position = m_HeadOriginalPosition;
        for (var i = 0; i < m_BodyPartsRenderers.Count; i++)
        {
            m_BodyPartsRenderers[i].Transform.Position = m_BodyPartsOrignalPositions[i];
        }
    }

    public void DestroySequence() => m_WaveBumpSequence?.Kill();

    public void OnPlateJumpedOn(BasePressurePlateBehaviour plate)
    {
        plate.PlayVFX();
        TriggerCaterpillarWaveBumpSequence(plate.PressurePlateIndex, plate.PlateColor);
    }

    private static Tween Bump(MeshRenderer part) => part.Transform.PunchPosition(Vector3.Up / 3, ANIMATION_STEP_DURATION, PUNCH_VIBRATO, isLocal: false);

    private static string GroupOf(MeshRenderer part) => part.InstanceId.ToString(CultureInfo.InvariantCulture);

    // Colours several parts at the same time; missing ones are left out.
    private void Step(ePressurePlateColor color, params ReadOnlySpan<int> indexes)
    {
        Tween first = null;
        foreach (var index in indexes)
        {
            if (index < 0 || index >= m_BodyPartsRenderers.Count)
            {
                continue;
            }
            var part = m_BodyPartsRenderers[index];
            if (first is null)
            {
                m_WaveBumpSequence.AppendCallback(() => SetColor(part, color));
                m_WaveBumpSequence.Append(first = Bump(part));
            }
            else
            {
                m_WaveBumpSequence.Join(Bump(part).OnStarted(() => SetColor(part, color)));
            }
        }
    }

    private void AttachCallbacks() => m_MusicalHopscotchController.PressurePlates.ForEach(plate => plate.OnPlateJumpedOn += OnPlateJumpedOn);

    private void DetachCallbacks() => IfAlive(m_MusicalHopscotchController)?.PressurePlates.ForEach(plate => IfAlive(plate)?.OnPlateJumpedOn -= OnPlateJumpedOn);

    private void DuplicateMaterials()
        => m_BodyPartsRenderers.ForEach(part => part.SharedMaterials[0] = IfAlive(m_MaterialDuplicator?.DuplicateMaterial(part.SharedMaterials[0], GroupOf(part))) ?? part.SharedMaterials[0]);

    private void DestroyMaterials()
        => m_BodyPartsRenderers.ForEach(part =>
        {
            if (Alive(part))
            {
                m_MaterialDuplicator?.DeleteGroupMaterial(GroupOf(part));
            }
        });
}
