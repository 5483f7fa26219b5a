<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" tiledversion="1.8.2" name="interior_earth" tilewidth="16" tileheight="16" tilecount="1664" columns="16">
 <properties>
  <property name="light" type="color" value="#756a62"/>
  <property name="air" value="dust"/>
 </properties>
 <image source="../../made/tiles/interior_earth.png" width="256" height="1664"/>
</tileset>
