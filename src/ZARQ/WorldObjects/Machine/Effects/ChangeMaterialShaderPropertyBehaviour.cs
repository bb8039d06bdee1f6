using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

public enum eShaderTypeToModify
{
    NONE = 0,
    COLOR = 1,
    VECTOR = 2,
    VECTOR4 = 3,
    FLOAT = 4,
    INT = 5,
    ALPHA = 6,
}

/// <summary>Changes values of a material, at once or over time. Other objects with that material don't change.</summary>
public class ChangeMaterialShaderPropertyBehaviour : SelfTriggeringBehavior
{
    [Serializable]
    public class OtherShaderTypeToModify
    {
        public eShaderTypeToModify m_ShaderType;
        public string m_Tag = "";
    }

    private const string GROUP = "MaterialBehaviour_";

    [Authored]
    protected Renderer m_MaterialToModify;

    /// <summary>More renderers that get the same value.</summary>
    [Authored]
    protected List<Renderer> m_MoreMaterialToModify = [];

    /// <summary>The shader's name for the value.</summary>
    [Authored]
    protected string m_TagToModify = "";

    [Authored]
    protected eShaderTypeToModify m_ShaderTypeToModify;

    [Authored]
    protected List<OtherShaderTypeToModify> m_OtherShaderTypesToModify = [];

    [Authored]
    protected Color m_Color;

    [Authored]
    protected Vector3 m_Vector3;

    [Authored]
    protected Vector4 m_Vector4;

    [Authored]
    protected float m_Float;

    [Authored]
    protected int m_Int;

    /// <summary>Of several changes only the last one takes its time.</summary>
    [Authored]
    protected bool _modifyTagOverTime;

    [Authored]
    protected float _duration;

    private Material m_DuplicatedMaterial;
    private Tween _change;

    /// <summary>The same as "TriggerOnDeactivate", for content that spells it so.</summary>
    [Authored]
    protected bool m_TriggerOnDeativate { get => m_TriggerOnDeactivate; set => m_TriggerOnDeactivate = value; }

    public Color Color
    {
        set => m_Color = value;
    }

    public float Float
    {
        set => m_Float = value;
    }

    private string Group => GROUP + InstanceId;

    /// <summary>Whether one of its values is of this kind.</summary>
    public bool Modifies(eShaderTypeToModify type) => m_ShaderTypeToModify == type || m_OtherShaderTypesToModify.Exists(other => other.m_ShaderType == type);

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        TryDuplicateMaterial();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        TryDuplicateMaterial();
        if (IfAlive(m_MaterialToModify)?.SharedMaterials is not [{ } material, ..] || !Alive(material))
        {
            return;
        }
        Change(material, m_ShaderTypeToModify, m_TagToModify);
        foreach (var other in m_OtherShaderTypesToModify)
        {
            Change(material, other.m_ShaderType, other.m_Tag);
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        _change?.Kill(complete: true);
        Locator.Get<MaterialDuplicator>()?.DeleteGroupMaterial(Group);
    }

    private void TryDuplicateMaterial()
    {
        if (Alive(m_DuplicatedMaterial) || !Alive(m_MaterialToModify))
        {
            return;
        }
        if (CurrentWorldObject?.GetController<ChangeMaterialPropertyController>() is { } controller)
        {
            m_DuplicatedMaterial = controller.DuplicateRendererMaterials(m_MaterialToModify);
        }
        else if (Locator.Get<MaterialDuplicator>() is { } duplicator)
        {
            m_DuplicatedMaterial = duplicator.DuplicateMaterial(m_MaterialToModify.SharedMaterials[0], Group);
            m_MaterialToModify.SharedMaterials = [m_DuplicatedMaterial, .. m_MaterialToModify.SharedMaterials[1..]];
        }
        else
        {
            return;
        }
        foreach (var renderer in m_MoreMaterialToModify)
        {
            IfAlive(renderer)?.SharedMaterials = [m_DuplicatedMaterial, .. renderer.SharedMaterials[1..]];
        }
    }

    private void Change(Material material, eShaderTypeToModify type, string tag)
    {
        _change?.Kill(complete: true);
        var seconds = _modifyTagOverTime ? _duration : 0;
        _change = type switch
        {
            eShaderTypeToModify.COLOR => material.TweenColor(tag, m_Color, seconds),
            eShaderTypeToModify.VECTOR => material.TweenVector(tag, new Vector4(m_Vector3, 0), seconds),
            eShaderTypeToModify.VECTOR4 => material.TweenVector(tag, m_Vector4, seconds),
            eShaderTypeToModify.FLOAT => material.TweenFloat(tag, m_Float, seconds),
            eShaderTypeToModify.INT => material.TweenFloat(tag, m_Int, seconds),
            eShaderTypeToModify.ALPHA => material.TweenAlpha(tag, m_Float, seconds),
            _ => null,
        };
        if (!_modifyTagOverTime)
        {
            _change?.Complete();
        }
    }
}
