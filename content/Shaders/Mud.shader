// Clay that gets dirty from below, in blots: the ratio says how far up, the intensity how thick.
like Clay
texture _MudMainTex white
color _MudColor #6b4a2f
float _MudRatio 0
float _MudIntensity 1

surface:
float blots(vec3 p) { return sin(p.x * 5.1 + sin(p.z * 3.7) * 1.3) * sin(p.y * 4.3 + sin(p.x * 2.9)) * sin(p.z * 4.7 + p.y) * 0.5 + 0.5; }
void surface(inout Surface s)
{
    likeSurface(s);
    s.color *= texture(_MudMainTex, v_uv0.xy * _MudMainTex_ST.xy + _MudMainTex_ST.zw).rgb;
#ifdef VEHICLE_MUD
    float up = saturate(v_local.y * 0.5);
    float mud = smoothstep(0.0, 0.12, _MudRatio * 1.5 - up * 0.5 - blots(v_local * 1.7) * 0.95) * step(0.001, _MudRatio) * saturate(_MudIntensity);
    s.color = mix(s.color, _MudColor.rgb, mud);
    s.sheen *= 1.0 - mud;
#endif
}
