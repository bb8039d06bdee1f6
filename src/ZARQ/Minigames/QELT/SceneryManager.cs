using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.QELT;

/// <summary>Builds the street ahead of Lirra and takes it down behind her.</summary>
public sealed class SceneryManager : SceneComponent, IDisposable
{
    /// <summary>The sections of the street that follow each other again and again.</summary>
    [Authored]
    private List<SceneObject> m_SceneryTemplates = [];

    [Authored, Needed]
    private WorldObject m_CowTemplate;

    /// <summary>The parent of all sections.</summary>
    [Authored, Needed]
    private Transform m_Street;

    // The edges of the picture, which go along with Lirra.
    [Authored, Needed]
    private Transform m_CameraLeftLimit;

    [Authored, Needed]
    private Transform m_CameraRightLimit;

    [Authored, Needed]
    private DorvoCameo m_DorvoCameo;

    [Authored, Needed]
    private SurpriseCameoHandler m_SurpriseCameoHandler;

    /// <summary>The section in which the film plays. No more cows hide there.</summary>
    [Authored, Needed]
    private SceneryTemplate m_IntroTemplate;

    /// <summary>The cows of the film. They can be found from the start.</summary>
    [Authored]
    private List<Transform> m_IntroCows = [];

    [Authored]
    private List<CowSpawnAnchor> m_IntroPlaces = [];

    /// <summary>Each new game begins with another section.</summary>
    [Authored, Needed]
    private QELTDifficultyData m_DifficultyData;

    private readonly Dictionary<string, SceneObject> m_PreviousAssetPerLayer = [];
    private EndlessRow<SceneryTemplate> m_CurrentTemplates;
    private bool m_IsRunning;
    private bool m_IsFull;
    private int m_TemplateIndex;

    public void Initialize()
    {
        m_SurpriseCameoHandler.Initialize();
        m_TemplateIndex = m_DifficultyData.CompletedRuns % m_SceneryTemplates.Count;
        m_CurrentTemplates = new EndlessRow<SceneryTemplate>(m_CameraLeftLimit, m_CameraRightLimit, GenerateNewTemplate);
        m_CurrentTemplates.Begin(m_IntroTemplate);
    }

    public void StartGameplay()
    {
        m_IsRunning = true;
        m_DorvoCameo.StartCameo();
        m_IntroCows.ForEach(cow => cow.SceneObject.SetActive(false));
        m_IntroPlaces.ForEach(place => place.SpawnCow(m_CowTemplate));
    }

    /// <summary>The game is nearly over, and nobody wants to miss the end: from now on there are cows everywhere.</summary>
    public void LetAllCowsCome()
    {
        m_IsFull = true;
        foreach (var section in m_CurrentTemplates.Pieces)
        {
            section.FillWithCows(m_CowTemplate);
        }
    }

    public void UpdateManager(float deltaTime)
    {
        m_CurrentTemplates.Update();
        if (m_IsRunning)
        {
            m_DorvoCameo.UpdateCameo(deltaTime);
        }
    }

    /// <summary>The street is seen no more.</summary>
    public void StopGameplay()
    {
        m_IsRunning = false;
        m_DorvoCameo.StopCameo();
        m_Street.SceneObject.SetActive(false);
    }

    public void Dispose()
    {
        m_CurrentTemplates?.Clear();
        m_SurpriseCameoHandler.Dispose();
        m_DorvoCameo.Dispose();
    }

    private SceneryTemplate GenerateNewTemplate(SceneryTemplate last)
    {
        var copy = Instantiate(m_SceneryTemplates[m_TemplateIndex], m_Street);
        m_TemplateIndex = (m_TemplateIndex + 1) % m_SceneryTemplates.Count;
        copy.Transform.Position = last.EndAnchor.Position;
        var template = copy.GetComponent<SceneryTemplate>();
        template.Initialize(m_CowTemplate, m_SurpriseCameoHandler, m_PreviousAssetPerLayer);
        if (m_IsFull)
        {
            template.FillWithCows(m_CowTemplate);
        }
        return template;
    }
}
