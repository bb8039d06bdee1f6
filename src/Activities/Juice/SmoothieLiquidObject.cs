using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Services;
using static ZARQ.WorldObjects.FruitController;

namespace ZARQ.WorldObjects;

/// <summary>The drink itself, on its way and in the bowl.</summary>
public class SmoothieLiquidObject : SceneComponent
{
    private const string ON = "On";
    private const string OFF = "Off";
    private const string MUNCH = "Munch";
    private const string COLOR_PROPERTY = "_Color";
    private const string TEXTURE_PROPERTY = "_MainTex";

    /// <summary>The fruits that differ from the others.</summary>
    [Authored]
    private List<SmoothieObjectData> m_Datas = [];

    [Authored, Needed]
    private Renderer m_Renderer;

    [Authored]
    private Animator m_Animator;

    [Authored]
    private List<ParticleEmitter> m_ColorizedParticles = [];

    private Material m_DuplicatedMaterial;

    /// <summary>What it was made of.</summary>
    public eFruitType FruitType { get; private set; }

    private string GroupId => InstanceId.ToString(CultureInfo.InvariantCulture);

    public void Initialize()
    {
        if (!Alive(m_DuplicatedMaterial) && Locator.Get<MaterialDuplicator>() is { } duplicator)
        {
            m_Renderer.SharedMaterials[0] = m_DuplicatedMaterial = duplicator.DuplicateMaterial(m_Renderer.SharedMaterials[0], GroupId);
        }
    }

    public void Dispose()
    {
        Locator.Get<MaterialDuplicator>()?.DeleteGroupMaterial(GroupId);
        m_DuplicatedMaterial = null;
    }

    public void SetToFruitType(eFruitType fruitType, Color color)
    {
        FruitType = fruitType;
        if (Alive(m_DuplicatedMaterial) && m_Datas.Find(known => known.m_FruitType == fruitType) is { } own)
        {
            m_DuplicatedMaterial.SetTextureOffset(TEXTURE_PROPERTY, own.m_Offset);
            m_DuplicatedMaterial.SetColor(COLOR_PROPERTY, color);
        }
        m_ColorizedParticles.ForEach(particles => particles.StartColor = color);
    }

    public void PlayOnEffects() => Play(ON, "ZARQ_Smoothie_SparkleBowl");

    public void StopOnEffects() => Play(OFF, null);

    public void PlayEatingEffects() => Play(MUNCH, "ZARQ_Smoothie_Slurp");

    private void Play(string trigger, string sound)
    {
        if (Alive(m_Animator))
        {
            m_Animator.ResetTrigger(ON);
            m_Animator.ResetTrigger(OFF);
            m_Animator.ResetTrigger(MUNCH);
            m_Animator.SetTrigger(trigger);
        }
        SFX.Play(sound);
    }

    [Serializable]
    public sealed class SmoothieObjectData
    {
        public string m_Name = "";
        public eFruitType m_FruitType;
        public Vector2 m_Offset;
    }
}
