using System;
using Engine.Assets;
using Engine.Objects;

namespace Engine.Content;

/// <summary>Makes templates: trees of objects that copies are made of.</summary>
public sealed class TemplateReader : AssetReader
{
    internal const string Ending = ".template.json";

    public override string[] Endings => [Ending];

    public override Type[] Makes => [typeof(SceneObject)];

    public override object Read(AssetFile file, Type wanted)
    {
        var plan = TreeReader.ReadTemplate(file);
        plan.ReadAhead();
        if (wanted == typeof(TemplatePlan))
        {
            return plan;
        }
        var builder = default(TreeBuilder)!;
        return new AssetPlan(
            () =>
            {
                builder = new TreeBuilder(plan);
                builder.BuildObjects();
                return builder.Roots[0];
            },
            _ => builder.Finish());
    }
}

/// <summary>Makes data assets of files that name their type.</summary>
public sealed class DataAssetReader : AssetReader
{
    internal const string Ending = ".asset.json";

    public override string[] Endings => [Ending];

    public override Type[] Makes => [typeof(DataAsset)];

    public override object Read(AssetFile file, Type wanted)
    {
        var json = TreeReader.Parse(file);
        var name = json.ValueKind == System.Text.Json.JsonValueKind.Object && json.TryGetProperty("type", out var type) ? type.GetString() ?? "" : "";
        var found = TypeNames.Find(name, typeof(DataAsset))
            ?? throw new ContentException(file.Path, null, "type", $"there is no data asset of type \"{name}\"" + TypeNames.Suggest(name, typeof(DataAsset)));
        var values = new ValueReader(file.Path);
        var fields = values.ReadFields(json, found, name, "type");
        Resources.ReadAhead(values.Needs);
        return new AssetPlan(
            () =>
            {
                var asset = (DataAsset)Activator.CreateInstance(found, nonPublic: true)!;
                asset.AssetName = file.Path[(file.Path.LastIndexOf('/') + 1)..];
                return asset;
            },
            made =>
            {
                TreeBuilder.FillAlone(fields, made, file.Path);
                ((DataAsset)made).EnableLoaded();
            });
    }
}
