using System;
using System.Linq;
using System.Text.Json;
using Engine.Assets;
using Engine.Content;
using Engine.Numbers;

namespace Engine.Drawing;

/// <summary>Reads materials: { "shader": "Clay", "queue": 2000, "keywords": [], "_Color": "#ffffff", "_MainTex": "Sprites/Sand" }.</summary>
public sealed class MaterialReader : AssetReader
{
    public override string[] Endings => [".material.json"];

    public override Type[] Makes => [typeof(Material)];

    public override object Read(AssetFile file, Type wanted)
    {
        var json = TreeReader.Parse(file);
        if (json.ValueKind == JsonValueKind.Object)
        {
            // Not all texts are paths of pictures, but no other one leads to a picture.
            Resources.ReadAhead([.. json.EnumerateObject().Where(static property => property.Value.ValueKind == JsonValueKind.String)
                .Select(static property => (property.Value.GetString()!, typeof(Texture)))]);
        }
        return new AssetPlan(() => new Material(null) { Name = file.Path[(file.Path.LastIndexOf('/') + 1)..] }, made => Fill((Material)made, json, file.Path));
    }

    private static void Fill(Material material, JsonElement json, string file)
    {
        var shader = json.TryGetProperty("shader", out var name) ? name.GetString()! : "Clay";
        material.Shader = Shader.Find(shader);
        if (!Alive(material.Shader))
        {
            ContentProblems.Report(file, null, "shader", $"there is no shader \"{shader}\"");
            return;
        }
        foreach (var property in json.EnumerateObject())
        {
            try
            {
                Set(material, property.Name, property.Value);
            }
            catch (Exception exception) when (exception is FormatException or InvalidOperationException)
            {
                ContentProblems.Report(file, null, property.Name, exception.Message);
            }
        }
    }

    private static void Set(Material material, string name, JsonElement value)
    {
        switch (name)
        {
            case "shader":
                return;
            case "queue":
                material.RenderQueue = value.GetInt32();
                return;
            case "keywords":
                foreach (var keyword in value.EnumerateArray())
                {
                    material.SetKeyword(keyword.GetString()!, true);
                }
                return;
        }
        if (!material.Shader!.Properties.TryGetValue(name, out var property))
        {
            throw new FormatException($"{material.Shader.Name} has no such value");
        }
        if (property.Kind == ShaderProperty.Kinds.Texture)
        {
            material.SetTexture(name, Resources.Load<Texture>(value.GetString()!) ?? throw new FormatException($"there is no picture \"{value}\""));
        }
        else if (value.ValueKind == JsonValueKind.String)
        {
            material.SetColor(name, Color.TryParse(value.GetString(), out var color) ? color : throw new FormatException($"\"{value}\" is no colour"));
        }
        else if (value.ValueKind == JsonValueKind.Array)
        {
            var parts = value.EnumerateArray().Select(static part => part.GetSingle()).ToArray();
            material.SetVector(name, new Vector4(parts[0], parts.ElementAtOrDefault(1), parts.ElementAtOrDefault(2), parts.ElementAtOrDefault(3)));
        }
        else
        {
            material.SetFloat(name, value.GetSingle());
        }
    }
}
