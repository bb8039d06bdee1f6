using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>
/// A beast that is put together from three dinosaurs, in two colours and a pattern. In the general dress-up code its body stands for the
/// arms, its tail for the nose and its legs for the neck.
/// </summary>
public class DinoDressupController : BaseDressupController
{
    private const string CURRENT_DRESSUP_MAIN_COLOR_KEY = "MAIN_COLOR_{0}";
    private const string CURRENT_DRESSUP_SECOND_COLOR_KEY = "SECOND_COLOR_{0}";
    private const string CURRENT_DRESSUP_TEXTURE_INDEX_SAVE = "TINT_INDEX_{0}";
    private const string MAIN_COLOR_KEY = "_CustomColour1";
    private const string SECOND_COLOR_KEY = "_CustomColour2";
    private const string TINT_MASK = "_ColourMask";
    private const string COMPLETE_VO = "ZONE_SAURVALE_STATUE_COMPLETE";
    private const string COLORS_LEFT_VO = "ZONE_SAURVALE_STATUE_HINT_LAST_COLOR_SEQUENCE";

    /// <summary>The first one is for a beast without colours. Colour makes the last one of it.</summary>
    [Authored]
    private List<DinoTintTextures> m_TintTextures = [];

    [Authored]
    private List<MeshRenderer> m_TRexRenderers = [];

    [Authored]
    private List<MeshRenderer> m_RhinoRenderers = [];

    [Authored]
    private List<MeshRenderer> m_PterodactylRenderers = [];

    /// <summary>Shown until the beast has its first part.</summary>
    [Authored]
    private SceneObject m_PreviewVisual;

    private bool m_ColorCompleted;
    private bool m_CompleteVOPlayed;
    private Color m_MainColor = Color.Black;
    private Color m_SecondaryColor = Color.Black;
    private int m_MaskTextureIndex;
    private Material m_TRexMaterial;
    private Material m_RhinoMaterial;
    private Material m_PterodactylMaterial;

    public DinoDressupController()
        => m_LastPartLeftVOs =
        [
            "ZONE_SAURVALE_STATUE_HINT_LAST_BODY", "ZONE_SAURVALE_STATUE_HINT_LAST_HEAD",
            "ZONE_SAURVALE_STATUE_HINT_LAST_TAIL", "ZONE_SAURVALE_STATUE_HINT_LAST_LEGS",
        ];

    public List<DinoTintTextures> TintTextures => m_TintTextures;

    private IEnumerable<Material> Materials => new[] { m_TRexMaterial, m_RhinoMaterial, m_PterodactylMaterial }.Where(Alive);

    private bool HasMaterials => Alive(m_TRexMaterial) && Alive(m_RhinoMaterial);

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_TRexMaterial = DuplicateMaterialsList(m_TRexRenderers, m_TRexMaterial);
        m_RhinoMaterial = DuplicateMaterialsList(m_RhinoRenderers, m_RhinoMaterial);
        m_PterodactylMaterial = DuplicateMaterialsList(m_PterodactylRenderers, m_PterodactylMaterial);
    }

    public override void Dispose()
    {
        foreach (var own in Materials)
        {
            Destroy(own);
        }
        base.Dispose();
    }

    public Color GetColor(bool main) => main ? m_MainColor : m_SecondaryColor;

    /// <summary>Black takes the colours off.</summary>
    public void SetColor(Color color, bool main, bool tryPlayVoAndSfx)
    {
        if (!HasMaterials)
        {
            return;
        }
        if (main)
        {
            m_MainColor = color;
        }
        else
        {
            m_SecondaryColor = color;
        }
        foreach (var own in Materials)
        {
            own.SetColor(main ? MAIN_COLOR_KEY : SECOND_COLOR_KEY, color);
        }
        m_ColorCompleted = color is not { R: 0, G: 0, B: 0 };
        if (!m_ColorCompleted)
        {
            return;
        }
        if (m_MaskTextureIndex == 0 && m_TintTextures.Count > 0)
        {
            SetTexture(m_TintTextures.Count - 1);
        }
        if (tryPlayVoAndSfx)
        {
            TryPlayCompletedVOs();
        }
    }

    public int GetTexture() => m_MaskTextureIndex;

    /// <summary>Puts on a pattern.</summary>
    public void SetTexture(int textureIndex)
    {
        // An old save may know more of them.
        if (m_TintTextures.ElementAtOrDefault(textureIndex) is not { } pattern)
        {
            return;
        }
        m_MaskTextureIndex = textureIndex;
        if (HasMaterials)
        {
            m_TRexMaterial.SetTexture(TINT_MASK, pattern.m_TrexTint);
            m_RhinoMaterial.SetTexture(TINT_MASK, pattern.m_RhinoTint);
            IfAlive(m_PterodactylMaterial)?.SetTexture(TINT_MASK, pattern.m_PterodactylTint);
        }
    }

    public override void SetDressupPartVisual(DressupBodyPart bodyPart, DecorVisualType visualType, bool playVOAndFX)
    {
        base.SetDressupPartVisual(bodyPart, visualType, playVOAndFX);
        if (playVOAndFX)
        {
            TryPlayCompletedVOs();
        }
    }

    public override void UpdateDressupVisual()
    {
        base.UpdateDressupVisual();
        if (m_CurrentDecorations.Values.Any(static worn => worn != DecorVisualType.None))
        {
            IfAlive(m_PreviewVisual)?.SetActive(false);
        }
    }

    public override void ResetCurrentDecorations()
    {
        base.ResetCurrentDecorations();
        SetColor(Color.Black, main: true, tryPlayVoAndSfx: false);
        SetColor(Color.Black, main: false, tryPlayVoAndSfx: false);
        SetTexture(0);
    }

    public override void TransferCompletedActivityDetails(BaseDressupController controller)
    {
        base.TransferCompletedActivityDetails(controller);
        if (controller is DinoDressupController other)
        {
            SetTexture(other.GetTexture());
            // A colour would bring a pattern to one that was left white.
            if (m_MaskTextureIndex > 0)
            {
                SetColor(other.GetColor(main: true), main: true, tryPlayVoAndSfx: false);
                SetColor(other.GetColor(main: false), main: false, tryPlayVoAndSfx: false);
            }
        }
    }

    public override Hashtable Serialize()
    {
        var data = base.Serialize();
        data[KeyFrom(CURRENT_DRESSUP_TEXTURE_INDEX_SAVE)] = m_MaskTextureIndex;
        data[KeyFrom(CURRENT_DRESSUP_MAIN_COLOR_KEY)] = Write(m_MainColor);
        data[KeyFrom(CURRENT_DRESSUP_SECOND_COLOR_KEY)] = Write(m_SecondaryColor);
        return data;
    }

    public override void Deserialize(Hashtable data)
    {
        base.Deserialize(data);
        if (data[KeyFrom(CURRENT_DRESSUP_TEXTURE_INDEX_SAVE)] is int pattern)
        {
            SetTexture(pattern);
        }
        if (m_MaskTextureIndex > 0)
        {
            Read(CURRENT_DRESSUP_MAIN_COLOR_KEY, main: true);
            Read(CURRENT_DRESSUP_SECOND_COLOR_KEY, main: false);
        }

        void Read(string key, bool main)
        {
            if (data[KeyFrom(key)] is string text && Color.TryParse("#" + text, out var color))
            {
                SetColor(color, main, tryPlayVoAndSfx: false);
            }
        }
    }

    private static string Write(Color color)
    {
        Color32 bytes = color;
        return $"{bytes.R:X2}{bytes.G:X2}{bytes.B:X2}";
    }

    // All parts of one dinosaur share a material.
    private static Material DuplicateMaterialsList(List<MeshRenderer> renderers, Material material)
    {
        if (renderers.Count == 0)
        {
            return material;
        }
        var own = renderers[0].SharedMaterials[0].Copy();
        renderers.ForEach(renderer => renderer.SharedMaterials[0] = own);
        return own;
    }

    private void TryPlayCompletedVOs()
    {
        if (!IsDecorationComplete)
        {
            return;
        }
        if (!m_ColorCompleted)
        {
            VOController.PlayVoiceOverQueuedOnce(COLORS_LEFT_VO);
        }
        else if (!m_CompleteVOPlayed)
        {
            VOController.PlayVoiceOverQueuedOnce(COMPLETE_VO);
            m_CompleteVOPlayed = true;
        }
    }

    /// <summary>One pattern, as it lies on each of the dinosaurs: red for the main colour, green for the other.</summary>
    [Serializable]
    public sealed class DinoTintTextures
    {
        public Texture m_TrexTint;
        public Texture m_RhinoTint;
        public Texture m_PterodactylTint;
    }
}
