using System;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Something that a figure can wear, or that lies beside it to be chosen.</summary>
[Serializable]
public sealed class SnowmanDecoration
{
    public BaseDressupController.DressupBodyPart m_SnowmanBodyPart = BaseDressupController.DressupBodyPart.None;
    public BaseDressupController.DecorVisualType m_DecorVisualType = BaseDressupController.DecorVisualType.None;

    /// <summary>What it looks like.</summary>
    public SceneObject m_DecorationObject;
}
