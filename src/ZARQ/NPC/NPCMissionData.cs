using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.NPC;

/// <summary>The missions of one resident, in their order.</summary>
public sealed class NPCMissionData : DataAsset
{
    [Authored]
    private eNPCMissionType m_MissionType;

    [Authored]
    private eNPCType m_MissionGiver;

    /// <summary>The resident calls only after this pup has been unlocked.</summary>
    [Authored]
    private CharacterName m_LockedByCharacter;

    [Authored]
    private List<eNPCMissionGoalType> m_MissionGoals = [];

    [Authored]
    private string m_MissionItem = "";

    /// <summary>In metres: residents within this distance call first.</summary>
    [Authored]
    private float m_MissionGiverZoneRadius = 100;

    [Authored]
    private bool m_IsMissionCancellable = true;

    [Authored]
    private List<MissionGoalData> m_MissionGoalDatas = [];

    public eNPCMissionType MissionType => m_MissionType;

    public eNPCType MissionGiver => m_MissionGiver;

    public CharacterName LockedByCharacter => m_LockedByCharacter;

    public IReadOnlyList<eNPCMissionGoalType> MissionGoals => m_MissionGoals;

    public string MissionItem => m_MissionItem;

    public float MissionGiverZoneRadius => m_MissionGiverZoneRadius;

    public bool IsMissionCancellable => m_IsMissionCancellable;

    public IReadOnlyList<MissionGoalData> MissionGoalDatas => m_MissionGoalDatas;

    public MissionGoalData GetMissionGoalData(eNPCMissionGoalType goal) => m_MissionGoalDatas.Find(data => data.m_MissionGoal == goal);

    /// <summary>One thing that is to be found, and the lines that go with it, by their keys.</summary>
    [Serializable]
    public sealed class MissionGoalData
    {
        public eNPCMissionGoalType m_MissionGoal;

        /// <summary>The missing thing is hidden when the resident thanks the pup.</summary>
        public bool m_HideGoalDuringPayoff;

        /// <summary>The resident has it then.</summary>
        public bool m_ShowGoalOnNPCDuringPayoff;

        public string m_MissionBriefingVO = "";

        /// <summary>Plays if the player has heard the other line before.</summary>
        public string m_MissionBriefingVO_Alternate = "";

        public string m_MissionGoalAppearVO = "";
        public string m_MissionGoalCollectedVO = "";
        public string m_CompleteSequenceVO = "";

        /// <summary>The name of this entry in editor tools.</summary>
        public string m_Name => m_MissionGoal.ToString();
    }
}
