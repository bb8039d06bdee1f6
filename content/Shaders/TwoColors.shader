// Clay that the player dresses in two colours: the mask is red where the first goes and green where the second does. It lies round the
// whole figure, whatever that is put together from. What is polished, such as eyes and teeth, keeps its own colour; black is no colour.
like Sculpt
texture _ColourMask black
color _Plain #f5f9ff
color _CustomColour1 #000000
color _CustomColour2 #000000

surface:
vec3 dyed(vec3 dye) { return mix(_Plain.rgb, dye, step(0.001, dye.r + dye.g + dye.b)); }
void surface(inout Surface s)
{
    likeSurface(s);
    vec2 at = fract(vec2(v_local.z + v_local.x * 0.8, v_local.y) * 0.5);
    vec2 mask = textureLod(_ColourMask, at * _ColourMask_ST.xy + _ColourMask_ST.zw, 0.0).rg;
    vec3 hide = mix(mix(_Plain.rgb, dyed(_CustomColour1.rgb), mask.r), dyed(_CustomColour2.rgb), mask.g);
    s.color = mix(hide * _Color.rgb * _Brightness, s.color, v_uv0.x);
}
