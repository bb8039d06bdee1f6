// Soft clay, coloured by its vertices. Their first coordinate says where it is polished as eyes and buttons are, the second where it shines by itself.
color _Color #ffffff
float _Brightness 1
// What sticks to a vehicle: the ratio says how far up, the intensity how thick.
color _MudColor #7c5236
float _MudRatio 0
float _MudIntensity 1
even

vertex:
// Before all else: what a shader like this one paints over it must be tinted there too.
void tint(inout vec4 color) { color *= vec4(_Color.rgb * _Brightness, _Color.a); }

surface:
#ifdef VEHICLE_MUD
float blots(vec3 p) { return sin(p.x * 5.1 + sin(p.z * 3.7) * 1.3) * sin(p.y * 4.3 + sin(p.x * 2.9)) * sin(p.z * 4.7 + p.y) * 0.5 + 0.5; }
#endif
void surface(inout Surface s)
{
    s.sheen = mix(0.10, 0.95, v_uv0.x);
    s.rim = mix(0.32, 0.5, v_uv0.x);
#ifdef VEHICLE_MUD
    float mud = smoothstep(0.0, 0.12, _MudRatio * 0.95 - saturate(v_local.y * 0.55) * 0.5 - blots(v_local * 1.3) * 1.1) * step(0.001, _MudRatio) * saturate(_MudIntensity);
    s.color = mix(s.color, _MudColor.rgb, mud);
    s.sheen = mix(s.sheen, max(_MudIntensity - 1.0, 0.0), mud);
#endif
    s.glow = toLight(s.color) * 0.22 * v_uv0.y;
}
