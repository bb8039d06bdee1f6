using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Roded.Sprites;
using ZARQ.Assets;
using ZARQ.NPC;

namespace ZARQ.WorldObjects;

/// <summary>The bubble above a resident who calls, or above the missing thing.</summary>
public class MissionCalloutUIController : InGameUIController
{
    private const string WHITE_BG_SPRITE_ID = "Questbutton_3D_bg_White";
    private const string Foreground = "ForegroundSprite";
    private const string Background = "BackgroundSprite";
    private const string ShowSound = "ZARQ_UI_MissionIconIn";
    private const string HideSound = "ZARQ_UI_MissionIconOut";

    public enum eContentType
    {
        DEFAULT = 0,
        GENERIC_GOAL = 1,
        GENERIC_CALLOUT = 2,
    }

    [Authored]
    private Material m_DefaultBubbleMaterial;

    [Authored]
    private Material m_CalloutBubbleMaterial;

    [Authored]
    private List<ContentData> m_ContentDatas = [];

    [Authored]
    private Renderer m_BubbleRenderer;

    [Authored]
    private Transform m_GenericGoalContainer;

    [Authored]
    private SceneObject m_GenericCalloutContainer;

    [Authored]
    private Assets.RodedSpriteAnchor m_RodedSpriteAnchor;

    private Transform m_ContentContainer;
    private RodedSprite m_ForegroundSprite;
    private RodedSprite m_BackgroundSprite;
    private ContentData m_CurrentContentData;

    public override void Initialize(WorldObject worldObject)
    {
        (m_ShowSFXName, m_HideSFXName) = (ShowSound, HideSound);
        if (Alive(m_RodedSpriteAnchor))
        {
            m_RodedSpriteAnchor.OnAssetInitialized += OnSpriteInitialized;
        }
        base.Initialize(worldObject);
    }

    public override void Dispose()
    {
        m_CurrentContentData = null;
        IfAlive(m_RodedSpriteAnchor)?.Dispose();
        base.Dispose();
    }

    /// <summary>Sets the picture in the bubble. An unknown resident or thing changes nothing.</summary>
    public void SetupContent(eNPCType npcType, eNPCMissionGoalType missionGoalType, eContentType contentType)
    {
        var found = m_ContentDatas.Find(data => data.m_ContentType == contentType
            && (contentType != eContentType.DEFAULT
                || (data.m_NPCType != eNPCType.NONE && data.m_NPCType == npcType)
                || (data.m_MissionGoalType != eNPCMissionGoalType.NONE && data.m_MissionGoalType == missionGoalType)));
        if (found is not null)
        {
            m_CurrentContentData = found;
            ApplyContent();
        }
    }

    public override void SetVisualContainerVisible(bool visible)
    {
        base.SetVisualContainerVisible(visible);
        if (!Alive(m_RodedSpriteAnchor))
        {
            return;
        }
        if (visible)
        {
            LoadSprites();
        }
        else
        {
            m_RodedSpriteAnchor.DoUnload();
            (m_ContentContainer, m_ForegroundSprite, m_BackgroundSprite) = (null, null, null);
        }
    }

    private static void SetSprite(RodedSprite sprite, bool isShown, string name)
    {
        if (!Alive(sprite))
        {
            return;
        }
        sprite.SceneObject.SetActive(isShown);
        if (isShown && name != "")
        {
            sprite.SwitchSprite(name);
        }
    }

    private void LoadSprites()
    {
        if (Alive(m_RodedSpriteAnchor) && m_RodedSpriteAnchor.AssetObject is null)
        {
            m_RodedSpriteAnchor.DoLoad();
        }
    }

    private void ApplyContent()
    {
        if (m_CurrentContentData is not { } data)
        {
            return;
        }
        LoadSprites();
        var isCallout = data.m_ContentType == eContentType.GENERIC_CALLOUT;
        IfAlive(m_GenericGoalContainer)?.SceneObject.SetActive(data.m_ContentType == eContentType.GENERIC_GOAL);
        IfAlive(m_ContentContainer)?.SceneObject.SetActive(data.m_ContentType == eContentType.DEFAULT);
        IfAlive(m_GenericCalloutContainer)?.SetActive(isCallout);
        SetSprite(m_BackgroundSprite, true, isCallout ? WHITE_BG_SPRITE_ID : data.m_BackgroundSpriteID);
        SetSprite(m_ForegroundSprite, !isCallout, data.m_SpriteID);
        if (Alive(m_BubbleRenderer) && (isCallout ? m_CalloutBubbleMaterial : m_DefaultBubbleMaterial) is var look && Alive(look))
        {
            m_BubbleRenderer.SharedMaterials[0] = look;
        }
    }

    private void OnSpriteInitialized(BaseAssetAnchor anchor)
    {
        m_ContentContainer = anchor.AssetObject?.Transform;
        var sprites = anchor.AssetObject?.GetComponentsInChildren<RodedSprite>(includeInactive: true) ?? [];
        m_ForegroundSprite = sprites.Find(static sprite => sprite.SceneObject.Name == Foreground);
        m_BackgroundSprite = sprites.Find(static sprite => sprite.SceneObject.Name == Background);
        ApplyContent();
    }

    /// <summary>The picture for a resident or a thing.</summary>
    [Serializable]
    public sealed class ContentData
    {
        public eContentType m_ContentType;
        public eNPCType m_NPCType;
        public eNPCMissionGoalType m_MissionGoalType;
        public string m_SpriteID = "";
        public string m_BackgroundSpriteID = "";

        /// <summary>The name of this entry in editor tools.</summary>
        public string m_Name => m_ContentType == eContentType.DEFAULT ? $"{m_NPCType} {m_MissionGoalType}" : m_ContentType.ToString();
    }
}
