using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Assets;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;
using Roded.Sprites.Legacy;

namespace Roded.Sprites;

/// <summary>Many small pictures on a few large pages. "tools/content build" makes them of the atlas builders in content.</summary>
public class RodedSpriteAtlasData : SceneComponent, IContentHooks
{
    public const int InvalidResolutionIndex = -1;

    [Authored]
    private List<AtlasDataResolution> _resolutions = [];

    [Authored]
    private List<string> _sprites = [];

    [Authored]
    private string _atlasName = "";

    private int _currentResolutionIndex = InvalidResolutionIndex;
    private Bundle _sourceBundle;

    [Authored]
    private string _createdVersion = "";

    [Authored]
    private string _generatedVersion = "";

    [Authored]
    private List<LegacySpriteData> _spriteDataList = [];

    /// <summary>The sharpest first; the last one serves where none fits.</summary>
    public List<AtlasDataResolution> Resolutions => _resolutions;

    /// <summary>The names of its pictures. A picture's place among them is its id.</summary>
    public List<string> Sprites => _sprites;

    public int SpriteCount => _sprites.Count;

    public string AtlasName
    {
        get => _atlasName;
        set => _atlasName = value;
    }

    /// <summary>Set by whoever downloaded the atlas: its pages lie there.</summary>
    public Bundle SourceBundle
    {
        get => _sourceBundle;
        set => _sourceBundle = value;
    }

    /// <summary>Of the tool that made it; empty in atlases of the oldest kind.</summary>
    public string CreatedVersion => _createdVersion;

    public string GeneratedVersion => _generatedVersion;

    public List<LegacySpriteData> LegacySpriteDataList => _spriteDataList;

    public List<SpriteData> SpriteDataList => GetCurrentResolutionSpriteDatas();

    /// <summary>At the smallest resolution.</summary>
    public SpriteData GetSpriteDataByIndex(int index) => GetSpriteDataByIndex(_resolutions.Count - 1, index);

    public SpriteData GetSpriteDataByIndex(int resolution, int index)
        => _resolutions.Count == 0 ? new SpriteData() : _resolutions[resolution].SpriteDataList[_sprites[index]];

    public virtual SpriteData GetCurrentResolutionSpriteDataByIndex(int index)
    {
        if (_resolutions.Count == 0)
        {
            return new SpriteData();
        }
        if (_currentResolutionIndex == InvalidResolutionIndex)
        {
            _currentResolutionIndex = GetCurrentResolutionIndex();
        }
        return GetSpriteDataByIndex(_currentResolutionIndex, index);
    }

    public virtual List<SpriteData> GetCurrentResolutionSpriteDatas()
        => _resolutions.Count == 0 ? [] : _resolutions[GetCurrentResolutionIndex()].SpriteDataList.Values;

    public void AfterRead()
    {
        if (App.IsRunning)
        {
            // Loads the pages ahead, as a sprite that needs one would hold up the frame to read it.
            foreach (var page in GetCurrentResolutionSpriteDatas().Select(static picture => picture.Material).Where(static page => page is { Length: > 0 }).Distinct())
            {
                Loading.LoadAsync<Material>(page);
            }
        }
    }

    /// <summary>The sharpest that the screen can show, whether its pages are there or not.</summary>
    protected virtual int GetCurrentResolutionIndex()
    {
        var found = _resolutions.Count - 1;
        if (App.IsRunning)
        {
            for (var i = found; i >= 0 && RodedSprite.ScreenScale >= _resolutions[i].Scale; i--)
            {
                found = i;
            }
        }
        return found;
    }
}
