// Clay that it has snowed on: whatever looks up is white, with a soft blue edge.
like Sculpt

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    float runs = sin(v_world.x * 2.9 + sin(v_world.z * 2.3) * 1.6) * 0.1;
    float thick = normalize(s.normal).y - 0.34 + runs;
    float blur = max(fwidth(thick), 0.03);
    float snow = smoothstep(-blur, blur, thick);
    s.color = mix(s.color * (1.0 - 0.16 * smoothstep(-0.2, 0.0, thick)), mix(vec3(0.82, 0.88, 0.98), vec3(0.97, 0.98, 1.0), smoothstep(0.0, 0.24, thick)), snow);
    s.glow *= 1.0 - snow;
    s.sheen = mix(s.sheen, 0.05, snow);
}
