using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.Seasonal;

/// <summary>The look of a place at each time of the year: the materials of its ground and trees, and the decorations beside them.</summary>
public sealed class YearLook : DataAsset
{
    [Authored]
    private List<Look> _looks = [];

    /// <summary>Null when it looks as it always does.</summary>
    public Look Now => _looks.Find(static look => look.Time == (Locator.Get<SeasonalService>()?.TimeOfYear ?? TimeOfYear.Summer));

    [Serializable]
    public sealed class Look
    {
        public TimeOfYear Time;

        /// <summary>Replaces a shader in all materials that use it, for instance in those of painted ground.</summary>
        public List<ShaderChange> Shaders = [];

        /// <summary>Replaces materials that many things share.</summary>
        public List<MaterialChange> Materials = [];

        public List<Decoration> Decorations = [];

        /// <summary>The sun of this time of the year; null for the usual one.</summary>
        public Light Light;

        /// <summary>Gives everything below an object its materials.</summary>
        public void Dress(SceneObject place)
        {
            var worn = new Dictionary<Material, Material>();
            foreach (var renderer in place.GetComponentsInChildren<MeshRenderer>(true))
            {
                for (var i = 0; i < renderer.SharedMaterials.Count; i++)
                {
                    if (renderer.SharedMaterials[i] is { } before && Alive(before))
                    {
                        renderer.SharedMaterials[i] = worn.TryGetValue(before, out var after) ? after : worn[before] = Change(before);
                    }
                }
            }
        }

        private Material Change(Material material)
        {
            if (Materials.Find(change => change.Instead == material) is { } other)
            {
                return other.Material;
            }
            if (Shaders.Find(change => change.Instead == material.Shader) is not { } painted)
            {
                return material;
            }
            var copy = material.Copy();
            copy.Shader = painted.Shader;
            return copy;
        }

        /// <summary>Puts up the decorations of all things below an object, one after the other.</summary>
        public IEnumerable<SceneObject> Decorate(SceneObject place)
        {
            foreach (var child in place.GetComponentsInChildren<Transform>(true).ToArray())
            {
                foreach (var decoration in Decorations)
                {
                    if (decoration.IsFor(child))
                    {
                        yield return decoration.PutUp(child);
                    }
                }
            }
        }
    }

    [Serializable]
    public sealed class Light
    {
        public Color Sun = Color.White;
        public float Intensity = 1;
        public Color Sky = Color.White;
        public Color Zenith = Color.White;
        public Color Haze = Color.White;

        internal void Shine(SunLight sun) => (sun.Color, sun.Intensity, sun.Sky, sun.Zenith, sun.Haze) = (Sun, Intensity, Sky, Zenith, Haze);
    }

    [Serializable]
    public sealed class ShaderChange
    {
        public Shader Instead;
        public Shader Shader;
    }

    [Serializable]
    public sealed class MaterialChange
    {
        public Material Instead;
        public Material Material;
    }

    /// <summary>A decoration that is put up beside all things with certain names.</summary>
    [Serializable]
    public sealed class Decoration
    {
        public List<string> Beside = [];
        public SceneObject Model;

        /// <summary>Relative to the thing.</summary>
        public Vector3 At;
        public float Turn;
        public float Size = 1;

        /// <summary>Only beside some of them: one in so many, always the same ones.</summary>
        public int OneIn = 1;

        internal bool IsFor(Transform thing)
            => Beside.Contains(thing.SceneObject.Name) && !IsPart(thing) && (OneIn == 1 || (uint)(MathF.Round(thing.Position.X) * 7 + MathF.Round(thing.Position.Z) * 3 + At.X * 10) % OneIn == 0);

        // Whether the thing is a part of a larger one, as the lamp of a lighthouse is: parts get no decorations.
        private static bool IsPart(Transform thing) => Alive(thing.Parent) && Alive(thing.Parent.SceneObject.GetComponentInParent<LodGroup>());

        internal SceneObject PutUp(Transform thing)
        {
            var made = Instantiate(Model, thing);
            made.Transform.SetLocalPose(At, Quaternion.FromEuler(0, Turn, 0));
            made.Transform.LocalScale = Vector3.One * Size;
            return made;
        }
    }
}
