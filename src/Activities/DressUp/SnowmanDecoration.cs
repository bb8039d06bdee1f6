using System;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A thing that a figure can wear.</summary>
[Serializable]
public sealed class SnowmanDecoration
{
    public BaseDressupController.DressupBodyPart m_SnowmanBodyPart = BaseDressupController.DressupBodyPart.None;
    public BaseDressupController.DecorVisualType m_DecorVisualType = BaseDressupController.DecorVisualType.None;

    /// <summary>Its model.</summary>
    public SceneObject m_DecorationObject;
}
