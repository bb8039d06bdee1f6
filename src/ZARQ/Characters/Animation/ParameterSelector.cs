using System;
using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using Roded.Types;

namespace ZARQ.Characters.Animation;

/// <summary>Draws which of several moves a state shows, none twice in a row, and what is said to it.</summary>
public class ParameterSelector : AnimatorStateBehaviour
{
    [Serializable]
    public sealed class IndexToVO
    {
        public int m_Index;
        public string m_VO = "";
    }

    /// <summary>Stands in the keys of lines for the pup that says them.</summary>
    public const string DORVO = "DORVO";

    [Authored]
    protected bool m_IsSubStateMachine;

    [Authored]
    protected string m_ParameterName = "";

    /// <summary>Both ends included.</summary>
    [Authored]
    protected MinMaxInt m_ParameterRange;

    [Authored]
    protected bool m_SetAsFloat;

    [Authored]
    protected bool m_PlayVO;

    [Authored]
    protected string m_VOType = "NONE";

    [Authored]
    protected bool m_PlayOneShotVO;

    [Authored]
    protected string m_OneShotVO = "";

    [Authored]
    protected List<IndexToVO> m_VOListParamIndexed = [];

    public CharacterName CharacterName { get; set; } = CharacterName.DORVO;

    protected virtual int GetNextValue() => 0;
}
