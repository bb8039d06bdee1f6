using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.EditorTools;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Lets each of the bikers say a line of their own.</summary>
public sealed class PlayZQJVOBehaviour : SelfTriggeringBehavior, ISpeaker
{
    [Authored]
    private List<ZQJToVO> m_ZqjToVos = [];

    /// <summary>A biker and a line.</summary>
    [Serializable]
    public class ZQJToVO
    {
        [Authored]
        private CharacterName m_CharacterName;

        [Authored]
        private string m_VO = eVoiceOverData.NONE;

        public CharacterName CharacterName => m_CharacterName;

        public string VO => m_VO;
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Locator.Get<TrailPackService>()?.Character is { } riders && m_ZqjToVos.Find(line => line.CharacterName == riders.CharacterName) is { } own)
        {
            VOController.PlayVoiceOver(own.VO);
        }
    }
}
