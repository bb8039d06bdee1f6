// Small plants in winter, under as much snow as they can carry.
like Plant

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    float up = normalize(s.normal).y;
    s.color = mix(mix(s.color, vec3(0.6, 0.72, 0.78), 0.35), mix(vec3(0.84, 0.89, 0.98), vec3(0.97, 0.98, 1.0), smoothstep(0.0, 0.5, up)), smoothstep(-0.15, 0.02, up));
}
