using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Roded.Utilities;
using ZARQ.Assets;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Lets treats appear on the biscuits, never under the dinosaur that collects them, and removes those whose biscuit sinks.</summary>
public class ArenaCollectorCollectiblesController : WorldObjectBaseController
{
    /// <summary>A thing to collect, with its odds among the others.</summary>
    [Serializable]
    public sealed class ProbabilityCollectible : ProbabilityHelper.ProbabilityElement<WorldObject>
    {
    }

    /// <summary>A thing that lies on the field.</summary>
    public sealed class CollectibleData : IDisposable
    {
        public WorldObject m_CollectibleWO;
        public Transform m_Anchor;

        public void Dispose() => (m_CollectibleWO, m_Anchor) = (null, null);
    }

    private const string VFX_SCALE = "VFXScale";

    /// <summary>Seconds between two.</summary>
    [Authored]
    protected float m_SpawnInterval = 2;

    /// <summary>How many lie there at once; then the oldest goes.</summary>
    [Authored]
    protected int m_MaxConcurrentSpawn = 15;

    [Authored]
    protected int m_StartCollectiblesCount = 10;

    [Authored]
    protected List<ProbabilityCollectible> m_CollectibleOdds = [];

    [Authored]
    protected string m_SetupStateID = "";

    [Authored]
    protected string m_StartGamePlayStateID = "";

    [Authored]
    protected string m_FiveSecondWarningStateID = "";

    [Authored]
    protected string m_EndGamePlayStateID = "";

    /// <summary>Shown in the saddle from the first collected thing on.</summary>
    [Authored]
    protected SceneObject m_CrystalInSaddleObject;

    /// <summary>The same object, if it is loaded only when it is needed.</summary>
    [Authored]
    protected LocalAssetAnchor m_CrystalAnchor;

    protected readonly Timer m_SpawnTimer = new() { IsHandlingPauseManager = true };
    protected readonly List<ProbabilityHelper.ProbabilityElement<WorldObject>> m_RuntimeCollectibleOdds = [];

    // The oldest first.
    protected readonly List<CollectibleData> m_Collectibles = [];
    protected readonly List<Transform> m_AvailableSpawnAnchors = [];

    [AliveOrNull]
    private ArenaCollectorTileController Tiles => IfAlive(IfAlive(_worldObject)?.GetController<ArenaCollectorTileController>());

    public override void Dispose()
    {
        Clear();
        base.Dispose();
    }

    /// <summary>The place of the thing to collect that is the shortest way off, or null.</summary>
    [AliveOrNull]
    public Transform FindNearest(PathAgent from)
    {
        var (nearest, shortest) = ((Transform)null, float.PositiveInfinity);
        foreach (var item in m_Collectibles)
        {
            if (from.Probe(item.m_Anchor.Position, out _, out var length) == PathResult.Complete && length < shortest)
            {
                (nearest, shortest) = (item.m_Anchor, length);
            }
        }
        return nearest;
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        m_SpawnTimer.Update();
    }

    protected override void OnStateBegin(string state)
    {
        if (state == m_SetupStateID)
        {
            SetUp();
        }
        else if (state == m_StartGamePlayStateID)
        {
            m_SpawnTimer.Start(m_SpawnInterval);
        }
        else if (state == m_FiveSecondWarningStateID)
        {
            m_SpawnTimer.Stop();
        }
        else if (state == m_EndGamePlayStateID)
        {
            Clear();
        }
    }

    private static void Puff(VFXService.eParticleType type, Transform at, WorldObject collectible)
    {
        var size = IfAlive(collectible.WorldObjectData)?.GetCustomDataValue(VFX_SCALE, out var text) is true
            && float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var said) ? said : 1;
        Locator.Get<VFXService>()?.PlayParticles(type, at.Position, Vector3.Zero, Vector3.One * size);
    }

    private void SetUp()
    {
        m_RuntimeCollectibleOdds.Clear();
        m_RuntimeCollectibleOdds.AddRange(m_CollectibleOdds);
        m_SpawnTimer.OnDone = SpawnAgain;
        ShowCrystal(false);
        ListenToEvents(true);
        if (Tiles is not { } field)
        {
            return;
        }
        field.OnTileSunkAction += OnTileSunk;
        field.OnTileStartSinkingAction += OnTileStartsSinking;
        m_AvailableSpawnAnchors.Clear();
        m_AvailableSpawnAnchors.AddRange(field.Tiles.Where(static tile => !tile.IsIndestructible && !tile.HasSunk).Select(static tile => tile.TileCollectibleAnchor));
        m_AvailableSpawnAnchors.AddRange(IfAlive(field.SelectedModule)?.ModuleCollectibleAnchors.Where(Alive) ?? []);
        for (var i = 0; i < m_StartCollectiblesCount; i++)
        {
            Spawn();
        }
    }

    private void SpawnAgain()
    {
        Spawn();
        m_SpawnTimer.Start(m_SpawnInterval);
    }

    private void Spawn()
    {
        if (m_Collectibles.Count == m_MaxConcurrentSpawn)
        {
            var oldest = m_Collectibles[0];
            m_Collectibles.RemoveAt(0);
            Puff(VFXService.eParticleType.DESPAWN_PUFF, oldest.m_Anchor, oldest.m_CollectibleWO);
            m_AvailableSpawnAnchors.Add(oldest.m_Anchor);
            Destroy(oldest.m_CollectibleWO.SceneObject);
        }
        var free = m_AvailableSpawnAnchors.FindAll(place => place != IfAlive(Tiles?.CurrentTile)?.TileCollectibleAnchor);
        if (free.GetRandomValue(null) is not { } at || ProbabilityHelper.GetRandomValue(m_RuntimeCollectibleOdds, null) is not { } kind)
        {
            return;
        }
        var made = Instantiate(kind.SceneObject, at);
        made.SetActive(true);
        var collectible = made.GetComponent<WorldObject>();
        Puff(VFXService.eParticleType.SPAWN_PUFF, at, collectible);
        m_AvailableSpawnAnchors.Remove(at);
        m_Collectibles.Add(new CollectibleData { m_CollectibleWO = collectible, m_Anchor = at });
    }

    private void OnTileStartsSinking(ArenaCollectorTile tile) => m_AvailableSpawnAnchors.Remove(tile.TileCollectibleAnchor);

    private void OnTileSunk(ArenaCollectorTile tile)
    {
        m_AvailableSpawnAnchors.Remove(tile.TileCollectibleAnchor);
        if (m_Collectibles.Find(item => item.m_Anchor == tile.TileCollectibleAnchor) is { } lost)
        {
            m_Collectibles.Remove(lost);
            Destroy(lost.m_CollectibleWO.SceneObject);
        }
    }

    private void OnWorldObjectDestroyed(WorldObjectDestructionGameEvent destruction)
    {
        if (m_Collectibles.Find(item => item.m_CollectibleWO == destruction.WorldObject) is not { } gone)
        {
            return;
        }
        m_Collectibles.Remove(gone);
        // A find doesn't come back where its tile has sunk.
        if (Tiles?.Tiles.Any(tile => tile.IsLost && tile.TileCollectibleAnchor == gone.m_Anchor) is not true)
        {
            m_AvailableSpawnAnchors.Add(gone.m_Anchor);
        }
        gone.Dispose();
    }

    private void OnInteraction(WorldObjectInteractionGameEvent interaction)
    {
        if (interaction.EventType == WorldObjectInteractionGameEvent.eEventType.COLLECTED)
        {
            GameEventDispatcher.RemoveEventHandler<WorldObjectInteractionGameEvent>(OnInteraction);
            ShowCrystal(true);
        }
    }

    private void Clear()
    {
        m_SpawnTimer.Stop();
        ListenToEvents(false);
        for (var i = m_Collectibles.Count - 1; i >= 0; i--)
        {
            if (Alive(m_Collectibles[i].m_CollectibleWO))
            {
                Destroy(m_Collectibles[i].m_CollectibleWO.SceneObject);
            }
        }
        m_Collectibles.Clear();
        ShowCrystal(false);
    }

    private void ListenToEvents(bool listens)
    {
        GameEventDispatcher.RemoveEventHandler<WorldObjectDestructionGameEvent>(OnWorldObjectDestroyed);
        GameEventDispatcher.RemoveEventHandler<WorldObjectInteractionGameEvent>(OnInteraction);
        if (listens)
        {
            GameEventDispatcher.AddEventHandler<WorldObjectDestructionGameEvent>(OnWorldObjectDestroyed);
            GameEventDispatcher.AddEventHandler<WorldObjectInteractionGameEvent>(OnInteraction);
        }
    }

    private void ShowCrystal(bool shows)
    {
        if (Alive(m_CrystalInSaddleObject))
        {
            m_CrystalInSaddleObject.SetActive(shows);
        }
        else if (shows)
        {
            IfAlive(m_CrystalAnchor)?.DoLoad();
        }
        else
        {
            IfAlive(m_CrystalAnchor)?.DoUnload();
        }
    }
}
