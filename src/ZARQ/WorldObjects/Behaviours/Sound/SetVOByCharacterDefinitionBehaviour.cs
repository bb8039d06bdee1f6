using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>Chooses a line by the colour of the pup.</summary>
public sealed class SetVOByCharacterDefinitionBehaviour : SelfTriggeringBehavior, ISpeaker
{
    /// <summary>The behaviour that says the pup's line.</summary>
    [Authored, Needed]
    private ZonePlayVOBehavior _voBehaviorToSet;

    /// <summary>The spoken line for each colour; none for all others.</summary>
    [Authored]
    private List<VFXColorToVO> _colorToVOList = [];

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var colour = Pup?.CharacterDefinition?.TreatVFXColorTrigger;
        _voBehaviorToSet.VoiceOverToPlay = _colorToVOList.Find(line => line.FXColor == colour).VOToPlay ?? eVoiceOverData.NONE;
    }

    [Serializable]
    public struct VFXColorToVO
    {
        /// <summary>The name of the colour in the pup's definition.</summary>
        public string FXColor;

        /// <summary>The key of the line.</summary>
        public string VOToPlay;
    }
}
