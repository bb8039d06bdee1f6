// Pictures in shades of grey on canvases, drawn in three colours: the outline's for black, the base for grey, the highlight's for white.
color _GrayscaleBaseColor #ffffff
color _GrayscaleHighlightColor #ffffff
color _GrayscaleOutlineColor #ffffff
blend Alpha
cull None

surface:
vec4 flatColor(vec4 color, vec2 uv, vec2 extra)
{
    vec4 picture = texture(u_texture, uv);
#ifdef USE_GRAYSCALE_COLORING
    float grey = dot(picture.rgb, vec3(0.3, 0.59, 0.11));
    vec3 dark = mix(_GrayscaleOutlineColor.rgb, _GrayscaleBaseColor.rgb, min(grey * 2.0, 1.0));
    picture.rgb = mix(dark, _GrayscaleHighlightColor.rgb, max(grey * 2.0 - 1.0, 0.0));
#endif
#ifdef USE_VERTEX_COLORS
    picture *= color;
#endif
    return picture;
}
