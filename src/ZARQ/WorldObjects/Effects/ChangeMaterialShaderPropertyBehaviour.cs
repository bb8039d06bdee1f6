/*
 * Describes which kinds of shader value to change on a material, with one main kind and a list of
 * further ones.
 */
using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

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

/// <summary>Changes values of a material.</summary>
public class ChangeMaterialShaderPropertyBehaviour : WorldObjectBehavior
{
    [Serializable]
    public class OtherShaderTypeToModify
    {
        public eShaderTypeToModify m_ShaderType;
        public string m_Tag = "";
    }

    /// <summary>
    /// Modifies looks here first and then in the list: with COLOR here and FLOAT in the list it is
    /// true for both, and false for ALPHA.
    /// </summary>
    public eShaderTypeToModify m_ShaderTypeToModify;
    public List<OtherShaderTypeToModify> m_OtherShaderTypesToModify = [];
    public Color m_Color;
    public float m_Float;

    /// <summary>Whether one of its values is of this kind.</summary>
    public bool Modifies(eShaderTypeToModify type) => m_ShaderTypeToModify == type || m_OtherShaderTypesToModify.Exists(other => other.m_ShaderType == type);
}
