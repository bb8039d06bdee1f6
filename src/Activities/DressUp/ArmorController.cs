using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A suit of armour to dress: a figure with fewer parts, which are plain at first.</summary>
public class ArmorController : BaseDressupController
{
    /// <inheritdoc cref="BaseDressupController.m_LastPartLeftVOs"/>
    [Authored]
    private List<string> _lastPartLeftVOs = ["", "", ""];

    [Authored]
    private bool _PlayVFXOnSuccess = true;

    /// <summary>Parts of the body that this armour doesn't have.</summary>
    [Authored]
    private List<DressupBodyPart> _ignoreBodyPartList = [];

    [Authored]
    private List<ArmorDefaults> _defaultBodyPartToHide = [];

    public override List<string> LastPartLeftVOs => _lastPartLeftVOs;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        _ignoreBodyPartList.ForEach(part => m_CurrentDecorations.Remove(part));
    }

    public override void SetDressupPartVisual(DressupBodyPart bodyPart, DecorVisualType visualType, bool playVOAndFX)
    {
        if (_ignoreBodyPartList.Contains(bodyPart))
        {
            return;
        }
        HideDefaults(bodyPart);
        base.SetDressupPartVisual(bodyPart, visualType, playVOAndFX);
    }

    public override void ResetCurrentDecorations()
    {
        _defaultBodyPartToHide.ForEach(static plain => IfAlive(plain._defaultObject)?.SetActive(true));
        base.ResetCurrentDecorations();
    }

    public override void PlaySuccessFX(DressupBodyPart bodyPart)
    {
        if (_PlayVFXOnSuccess)
        {
            base.PlaySuccessFX(bodyPart);
        }
    }

    public override void Deserialize(Hashtable data)
    {
        base.Deserialize(data);
        _ignoreBodyPartList.ForEach(part => m_CurrentDecorations.Remove(part));
        foreach (var (part, worn) in m_CurrentDecorations)
        {
            if (worn != DecorVisualType.None)
            {
                HideDefaults(part);
            }
        }
    }

    private void HideDefaults(DressupBodyPart part)
    {
        foreach (var plain in _defaultBodyPartToHide)
        {
            if (plain._armorBodyPart == part)
            {
                IfAlive(plain._defaultObject)?.SetActive(false);
            }
        }
    }

    /// <summary>The plain parts that are worn while nothing else is chosen.</summary>
    [Serializable]
    public sealed class ArmorDefaults
    {
        public DressupBodyPart _armorBodyPart;
        public SceneObject _defaultObject;
    }
}
