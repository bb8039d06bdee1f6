using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Sprites;
using ZARQ.Assets;
using ZARQ.NPC;

namespace ZARQ.WorldObjects;

/// <summary>The bubble with a picture of the missing thing.</summary>
public class MissionGoalUIController : InGameUIController
{
    private const string Foreground = "GoalForeground";
    private const string ShowSound = "ZARQ_UI_CallPadIn";
    private const string HideSound = "ZARQ_UI_RequestOut";

    [Authored]
    private List<ContentData> m_ContentDatas = [];

    [Authored, Needed]
    private Assets.RodedSpriteAnchor m_RodedSpriteAnchor;

    private RodedSprite m_ForegroundSprite;
    private ContentData m_CurrentContentData;

    public override void Initialize(WorldObject worldObject)
    {
        (m_ShowSFXName, m_HideSFXName) = (ShowSound, HideSound);
        m_RodedSpriteAnchor.OnAssetInitialized += OnSpriteInitialized;
        base.Initialize(worldObject);
    }

    public override void Dispose()
    {
        base.Dispose();
        IfAlive(m_RodedSpriteAnchor)?.Dispose();
    }

    public void SetupContent(eNPCMissionGoalType missionGoalType)
    {
        if (m_ContentDatas.Find(data => data.m_MissionGoalType == missionGoalType) is { } found)
        {
            m_CurrentContentData = found;
            LoadSprite();
            ApplyContent();
        }
    }

    public override void SetVisualContainerVisible(bool visible)
    {
        base.SetVisualContainerVisible(visible);
        if (visible)
        {
            LoadSprite();
        }
        else
        {
            m_RodedSpriteAnchor.DoUnload();
            m_ForegroundSprite = null;
        }
    }

    private void LoadSprite()
    {
        if (m_RodedSpriteAnchor.AssetObject is null)
        {
            m_RodedSpriteAnchor.DoLoad();
        }
    }

    // The picture may come after the question.
    private void ApplyContent()
    {
        if (m_CurrentContentData is { } data && Alive(m_ForegroundSprite))
        {
            m_ForegroundSprite.SwitchSprite(data.m_SpriteID);
        }
    }

    private void OnSpriteInitialized(BaseAssetAnchor anchor)
    {
        m_ForegroundSprite = anchor.AssetObject?.GetComponentsInChildren<RodedSprite>(includeInactive: true).Find(static sprite => sprite.SceneObject.Name == Foreground);
        ApplyContent();
    }

    [Serializable]
    public sealed class ContentData
    {
        public eNPCMissionGoalType m_MissionGoalType;
        public string m_SpriteID = "";

        /// <summary>The name of this entry in editor tools.</summary>
        public string m_Name => m_MissionGoalType.ToString();
    }
}
